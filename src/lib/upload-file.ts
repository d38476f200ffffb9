import { z } from 'zod';

import { apiClient } from './api-client';

// Enough for a print file over a slow connection. Without a limit, a stalled one would never end.
const TIMEOUT_MS = 300_000;

const uploadedSchema = z.looseObject({ assetId: z.string().min(1) });
export type UploadedFile = z.infer<typeof uploadedSchema>;

/** Stores a local file on the server, where later calls name it by its `assetId`. */
export async function uploadFile(
  { uri }: { uri: string },
  { timeoutMs = TIMEOUT_MS, signal }: { timeoutMs?: number; signal?: AbortSignal } = {},
): Promise<UploadedFile> {
  const answer = await apiClient.upload('/upload', uri, 'file', {}, { timeoutMs, signal });
  return uploadedSchema.parse(answer);
}
