import { z } from 'zod';

import { checkData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiPath } from '@/lib/api-path';

import { galleryDelete, galleryPatch, galleryPost, galleryUpload } from '../api';
import { galleryKeys } from '../keys';
import { userAssetSchema } from './schema';

const outdatesAssets = () => [galleryKeys.userAssetsAll()];
const assetPath = (id: string) => apiPath`/user-assets/${id}`;
const uploadedAssetAnswer = z.looseObject({ asset: userAssetSchema });

export const useUploadUserAsset = () =>
  useWrite({
    repeatable: false,
    opensSignIn: 'and goes on',
    send: async ({ fileUri, name }: { fileUri: string; name?: string }) => {
      const fields = name ? { name } : undefined;
      const answer = await galleryUpload('/user-assets', fileUri, fields);
      return checkData(uploadedAssetAnswer, answer);
    },
    outdates: outdatesAssets,
  });

/** @later */
export const useRenameUserAsset = () =>
  useWrite({
    repeatable: 'change',
    send: ({ id, ...changes }: { id: string; name: string }) =>
      galleryPatch(assetPath(id), changes),
    outdates: outdatesAssets,
  });

/** @later */
export const useDeleteUserAsset = () =>
  useWrite({
    repeatable: 'removal',
    send: (id: string) => galleryDelete(assetPath(id)),
    outdates: outdatesAssets,
  });

/** Marks a material as just used, so that it comes first. */
export const useTouchUserAsset = () =>
  useWrite({
    repeatable: 'change',
    opensSignIn: false,
    send: (id: string) => galleryPost(`${assetPath(id)}/touch`),
    outdates: outdatesAssets,
  });
