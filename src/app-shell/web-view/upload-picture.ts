import { z } from 'zod';

import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';
import { pickPictures } from '@/lib/pick-pictures';
import { deleteFile } from '@/platform/files';

import type { AppWebViewBridgeMessage, UploadResult } from './bridge-messages';

type Request = Extract<AppWebViewBridgeMessage, { type: 'pick-image' }>;

const answerSchema = z.object({
  success: z.boolean().optional(),
  data: z.object({ url: z.string().optional() }).nullish(),
  error: z.object({ message: z.string().optional() }).nullish(),
});

const logger = getLogger('WEBVIEW');

/** Lets the user choose a picture for a page, and uploads it to where the page wants it. */
export async function uploadPicture({
  requestId,
  uploadEndpoint,
  fieldName,
}: Request): Promise<UploadResult> {
  try {
    const picked = await pickPictures({ quality: 0.85 });
    if (!picked) return { requestId, canceled: true };
    const [picture] = picked;
    if (!picture) return { requestId, error: 'no_asset' };

    const body = await apiClient
      .upload(uploadEndpoint, picture.uri, fieldName)
      .finally(() => deleteFile(picture.uri));
    const { success, data, error } = answerSchema.parse(body);
    if (!success || !data?.url) return { requestId, error: error?.message || 'upload_failed' };
    const { mimeType: mime, fileSize: size, width, height } = picture;
    return { requestId, url: data.url, mime, size, width, height };
  } catch (error) {
    logger.error('pick-image upload failed', error);
    return { requestId, error: error instanceof Error ? error.message : String(error) };
  }
}
