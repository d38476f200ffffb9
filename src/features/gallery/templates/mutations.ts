import { z } from 'zod';

import { checkData } from '@/data/read-data';
import { useWrite } from '@/data/write';

import { galleryPost, galleryUpload } from '../api';
import { matchBatchSchema } from './queries';

const storedImageAnswer = z.looseObject({ assetId: z.string(), url: z.string() });

type TemplateImage = { templateId: string; inputId: string };

export const useUploadGalleryImage = () =>
  useWrite({
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: async ({ fileUri, templateId, inputId }: TemplateImage & { fileUri: string }) => {
      const fields = { templateId, inputId };
      const answer = await galleryUpload('/gallery/uploads', fileUri, fields);
      return checkData(storedImageAnswer, answer);
    },
  });

/** Readies a picture of the library for an input of a template. */
export const usePrepareGalleryMatch = () =>
  useWrite({
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: async (input: TemplateImage & { assetId: string }) =>
      checkData(storedImageAnswer, await galleryPost('/gallery/match/prepare', input)),
  });

/** @later */
export const useMatchGalleryUpload = () =>
  useWrite({
    repeatable: 'change',
    send: (fileUri: string) => galleryUpload('/gallery/match-uploads', fileUri),
  });

/** @later */
export const useMatchGalleryTemplates = () =>
  useWrite({
    repeatable: 'change',
    send: async (input: { assetId: string; limit: number; excludeTemplateIds?: string[] }) =>
      checkData(matchBatchSchema, await galleryPost('/gallery/match', input)),
  });
