import { z } from 'zod';

import { apiClient } from '@/lib/api-client';

import { sendUntilAnswered } from './write';

const uploadedSchema = z.looseObject({ assetId: z.string().min(1) });

/**
 * Stores a local file on the server, where later calls name it by its `assetId`. A file that is there
 * twice does no harm, so it is sent once more when the connection breaks.
 */
export async function uploadFile({ uri }: { uri: string }): Promise<{ assetId: string }> {
  return uploadedSchema.parse(await sendUntilAnswered(() => apiClient.upload('/upload', uri)));
}
