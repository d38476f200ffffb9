import { z } from 'zod';

import { copyWithoutMetadata } from '@/features/creation/without-metadata';
import { apiClient } from '@/lib/api-client';
import { inferImageMimeType } from '@/lib/image-media-type';
import { getLogger } from '@/lib/logger';
import { pickPictures } from '@/lib/pick-pictures';
import { deleteFile, fileSize } from '@/platform/files';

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
    const picked = await pickPictures();
    if (!picked) return { requestId, canceled: true };
    const [picture] = picked;
    if (!picture) return { requestId, error: 'no_asset' };

    const copying = copyWithoutMetadata(picture).finally(() => deleteFile(picture.uri));
    const { uri, width, height } = await copying;
    const size = fileSize(uri);
    const body = await apiClient
      .upload(uploadEndpoint, uri, fieldName)
      .finally(() => deleteFile(uri));
    const { success, data, error } = answerSchema.parse(body);
    if (!success || !data?.url) return { requestId, error: error?.message || 'upload_failed' };
    return { requestId, url: data.url, mime: inferImageMimeType({ uri }), size, width, height };
  } catch (error) {
    logger.error('pick-image upload failed', error);
    return { requestId, error: error instanceof Error ? error.message : String(error) };
  }
}
