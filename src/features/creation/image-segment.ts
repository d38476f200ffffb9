// eslint-disable-next-line no-restricted-imports -- it keeps each try under a key of its own
import { useMutation, useQueryClient } from '@tanstack/react-query';
import { z } from 'zod';

import { getViewerId } from '@/data/session';
import { apiClient } from '@/lib/api-client';
import { ApiError, isUnauthorizedError, readApiFailure } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { fnvHash } from '@/lib/fnv-hash';
import { i18n } from '@/lib/i18n/i18n';
import { executeIdempotentRequest } from '@/lib/idempotent-request';
import { pause } from '@/lib/pause';

import { prepareImageSegmentationUploadFile, saveImageSegmentResult } from './image-files';

/** Cards find what still runs by this key, also after their screen was closed and opened again. */
export const imageSegmentKey = ['creation-image-segment'] as const;

export type ImageSegmentMode = 'subject' | 'stamp';
export type ImageSegmentRequest = {
  /** The picture on the canvas that asks. */
  targetId: string;
  fileUri: string;
  mode: ImageSegmentMode;
};
export type ImageSegmentResult = {
  imageUrl: string;
  /** The copy on the device. */
  fileUri: string;
  mode: ImageSegmentMode;
};

const UPLOAD_LIMIT_MS = 60_000;
const POLL_MS = 2000;
const DEADLINE_MS = 300_000;
const PENDING = ['preparing_input', 'queued', 'processing'];

const runSchema = z.looseObject({
  runId: z.string().min(1),
  status: z.string(),
  outputAsset: z
    .looseObject({
      available: z.boolean().nullish(),
      url: z.string().nullish(),
      contentType: z.string().nullish(),
    })
    .nullish(),
  error: z.looseObject({ code: z.string().nullish(), message: z.string().nullish() }).nullish(),
});
type Run = z.infer<typeof runSchema>;

const answerSchema = z.looseObject({
  success: z.boolean().nullish(),
  data: z.unknown().optional(),
  error: runSchema.shape.error.catch(null),
});

const cutOutFailed = () => i18n._('QlsAHS' /* Couldn't cut out this image */);

/** A failure that screens read like one of the server. */
const failure = (status: number, code: string, message: string) =>
  new ApiError(status, JSON.stringify({ success: false, error: { code, message } }));

function readRun(answer: unknown): Run {
  const { success, data, error } = answerSchema.parse(answer);
  if (success !== true) throw failure(400, error?.code ?? '', error?.message ?? '');
  const run = runSchema.safeParse(data).data;
  if (!run) throw new Error(cutOutFailed());
  return run;
}

const runPath = (id: string) => apiPath`/image/segmentations/${id}`;

/**
 * Cuts the subject out of a picture on the server. Each cut-out is paid for, so one whose outcome is
 * open is taken up again by the next attempt at the same picture.
 */
export function useImageSegment() {
  const queryClient = useQueryClient();

  async function follow(userId: string, first: Run): Promise<Run> {
    const deadline = Date.now() + DEADLINE_MS;
    let run = first;
    while (PENDING.includes(run.status)) {
      if (Date.now() >= deadline) {
        const text = i18n._('WJYYtc' /* Still cutting out. Try again in a moment. */);
        throw failure(408, 'SEGMENT_PENDING', text);
      }
      await pause(POLL_MS);
      run = await queryClient.fetchQuery({
        queryKey: ['creation-image-segmentation', userId, run.runId],
        queryFn: async ({ signal }) =>
          readRun(await apiClient.get(runPath(first.runId), { signal })),
        staleTime: 0,
        retry: false,
        networkMode: 'always',
      });
    }
    return run;
  }

  return useMutation<ImageSegmentResult, Error, ImageSegmentRequest>({
    mutationKey: imageSegmentKey,
    networkMode: 'always',
    retry: false,
    mutationFn: async ({ fileUri, mode }) => {
      const userId = getViewerId();
      if (!userId) {
        throw failure(401, 'UNAUTHORIZED', i18n._('afbjJr' /* Sign in to cut out images */));
      }
      const file = await prepareImageSegmentationUploadFile(fileUri);
      // A picture inside a text would fill the device's small store.
      const picture = fileUri.startsWith('data:') ? `data:${fnvHash(fileUri)}` : fileUri;
      const scope = `artwork-segmentation:${userId}:${mode}:${picture}`;
      const identity = { fileUri: picture, mode };
      const { run, cutOutUri } = await executeIdempotentRequest(
        scope,
        identity,
        async (key) => {
          const headers = { 'Idempotency-Key': key };
          const options = { headers, timeoutMs: UPLOAD_LIMIT_MS };
          const started = await apiClient
            .upload('/image/segmentations', file, 'file', { mode }, options)
            .then(readRun)
            .catch((error) => {
              throw isUnauthorizedError(error) ? unresolved(error) : error;
            });
          const ended = await follow(userId, started).catch((error) => {
            throw readApiFailure(error).code === 'SEGMENT_PENDING' ? error : unresolved(error);
          });
          // If the download fails, the next attempt asks for the same cut-out again.
          return { run: ended, cutOutUri: await saveCutOut(ended) };
        },
        { maxAgeMs: null },
      );
      if (cutOutUri) return { imageUrl: run.outputAsset?.url ?? '', fileUri: cutOutUri, mode };
      // A run without a picture has the same end each time it is asked for. Thrown in the request
      // above, this failure could keep its key, and no attempt would ever begin another run.
      throw failure(400, run.error?.code || 'SEGMENT_FAILED', run.error?.message || cutOutFailed());
    },
  });
}

/** Gives the file, or null when the run has ended without a picture. */
async function saveCutOut({ status, outputAsset }: Run): Promise<string | null> {
  if (status === 'needs_attention') {
    const text = i18n._('I228Bl' /* This cutout needs a manual check. Try again later. */);
    throw failure(503, 'SEGMENT_NEEDS_ATTENTION', text);
  }
  if (status !== 'succeeded' || !outputAsset?.available || !outputAsset.url) return null;
  return saveImageSegmentResult(outputAsset.url, outputAsset.contentType);
}

/** The server may go on with it, so the next attempt asks for the same one. */
function unresolved(cause: unknown): Error {
  const { code, message } = readApiFailure(cause);
  const text = message || i18n._('mtil4Y' /* The cutout failed. Please try again. */);
  // The status of a server that is not ready keeps the key.
  return Object.assign(new Error(text, { cause }), {
    code: code ?? 'SEGMENT_UNRESOLVED',
    status: 503,
  });
}
