import type { QueryKey } from '@tanstack/react-query';
import { z } from 'zod';

import { type Change, change } from '@/data/edits';
import { queryScopes } from '@/data/query-scopes';
import { readData } from '@/data/read-data';
import { text } from '@/data/schema-parts';
import { getViewerId, refreshSession, trackViewer, updateCachedSessionUser } from '@/data/session';
import { refreshQueries, useWrite } from '@/data/write';
import { galleryKeys } from '@/features/gallery/keys';
import { moderationKeys } from '@/features/moderation/api';
import {
  avatarKeys,
  fetchUsername,
  usernameKeys,
  type UsernameInfo,
  userProfileKeys,
  type UserProfile,
} from '@/features/people/own-profile';
import { productKeys } from '@/features/product/data/queries';
import { apiClient } from '@/lib/api-client';
import { extractApiErrorCode } from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';

/** One field at a time; a null clears the description. */
type ProfileFields =
  | { name: string }
  | { description: string | null }
  | { followersListVisible: boolean }
  | { followingListVisible: boolean };

/** Everything that carries a copy of the user's picture and name. */
const COPIES = [
  galleryKeys.all,
  queryScopes.searchResults,
  queryScopes.shops,
  productKeys.details(),
  queryScopes.cart,
  queryScopes.checkout,
  queryScopes.orders,
  queryScopes.sharedCarts,
  moderationKeys.blocks(),
];

/** What the server changed, in its own words. */
const changedProfile = z.object({ name: text, image: text, description: text }).partial();

/** The session has the user's name and picture, too, which others see on posters. */
async function updateSession<Answer extends { name?: string | null; image?: string | null }>(
  change: () => Promise<Answer>,
): Promise<Answer> {
  const isSameViewer = trackViewer();
  const answer = await change();
  const { name, image } = answer;
  if ((name || image) && isSameViewer()) {
    await updateCachedSessionUser({ ...(name && { name }), ...(image && { image }) });
  }
  return answer;
}

function readSessionAfter(error: unknown): void {
  if (mayHaveActed(error)) void refreshSession();
}

const inOwnProfile = (fields: Partial<UserProfile>): Change[] => [
  change(userProfileKeys.detail(), (profile: UserProfile) => ({ ...profile, ...fields })),
];

const isPublic = (fields: ProfileFields) => !('name' in fields || 'description' in fields);

export const useUpdateProfile = () =>
  useWrite({
    subject: (fields: ProfileFields) => `own ${Object.keys(fields).join()}`,
    repeatable: 'change',
    send: (body) =>
      updateSession(() => readData(changedProfile, apiClient.patch('/user/profile', { body }))),
    preview: (fields) => (isPublic(fields) ? inPublicProfile(fields) : []),
    apply: inOwnProfile,
    outdates: (fields) => [
      queryScopes.galleryUserProfiles,
      ...(isPublic(fields) ? [] : [userProfileKeys.detail()]),
      ...('name' in fields ? COPIES : []),
    ],
    onError: readSessionAfter,
  });

/** The profile as others see it. Lists whose keys begin the same have no id, and stay as they are. */
function inPublicProfile(fields: object): Change[] {
  const viewerId = getViewerId();
  return [
    change(queryScopes.galleryUserProfiles, (profile: { id?: string }) =>
      profile.id === viewerId ? { ...profile, ...fields } : profile,
    ),
  ];
}

const usernameAnswer = z.object({
  username: z.string(),
  displayUsername: z.string(),
  canChange: z.boolean(),
});

/** It can be changed only once, so after a lost answer the server is asked which one it has. */
async function changeUsername(username: string): Promise<UsernameInfo> {
  try {
    return await readData(usernameAnswer, apiClient.put('/username', { body: { username } }));
  } catch (error) {
    const info = mayHaveActed(error) ? await fetchUsername().catch(() => null) : null;
    if (info?.displayUsername !== username) throw error;
    return info;
  }
}

export const useChangeUsername = () =>
  useWrite({
    repeatable: false,
    send: changeUsername,
    apply: (answer) => [change(usernameKeys.info(), (): UsernameInfo => answer)],
    outdates: () => COPIES,
    onError: (error) => {
      // As a rule it was this very change, whose answer was lost.
      if (mayHaveActed(error) || extractApiErrorCode(error) === 'ALREADY_CHANGED') {
        void refreshQueries([usernameKeys.info()]);
      }
    },
  });

export async function checkUsernameAvailable(username: string): Promise<{ available: boolean }> {
  const call = apiClient.post('/username/available', { body: { username } });
  return readData(z.object({ available: z.boolean() }), call);
}

const newImage = z.object({ image: text });
type NewImage = z.infer<typeof newImage>;

/** A new picture shows on every screen before the change counts as done. */
const useAvatarChange = <Input>(
  send: (input: Input) => Promise<NewImage>,
  further: QueryKey[] = [],
) =>
  useWrite({
    subject: () => 'own avatar',
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: (input: Input) => updateSession(() => send(input)),
    apply: ({ image }) => (image ? inOwnProfile({ image }) : []),
    outdates: () => [userProfileKeys.detail(), ...COPIES, ...further],
    waitsForReads: true,
    onError: readSessionAfter,
  });

/** Takes one of the pictures that are there for everybody. */
export const useChangeDefaultAvatar = () =>
  useAvatarChange(
    (avatarId: string) =>
      readData(newImage, apiClient.patch('/user/avatar', { body: { avatarId } })),
    [avatarKeys.library()],
  );

export const useUploadAvatar = () =>
  useAvatarChange(async ({ uri }: { uri: string }) => {
    const isSameViewer = trackViewer();
    const { assetId } = await readData(
      z.object({ assetId: z.string() }),
      apiClient.upload('/gallery/avatar', uri),
    );
    // The next call would otherwise give the picture to whoever is signed in by now.
    if (!isSameViewer()) throw new Error('The account has changed');
    const call = apiClient.patch('/user/profile', { body: { avatarId: assetId } });
    return readData(newImage, call);
  });

export const useUploadProfileBanner = () =>
  useWrite({
    subject: () => 'own banner',
    repeatable: 'change',
    opensSignIn: 'and goes on',
    send: ({ uri }: { uri: string }) =>
      readData(
        z.object({ url: z.string(), publishedUrl: text }),
        apiClient.upload('/gallery/banner', uri),
      ),
    apply: ({ url, publishedUrl }) => inOwnProfile({ galleryBanner: publishedUrl ?? url }),
    outdates: () => [userProfileKeys.detail(), queryScopes.galleryUserProfiles],
    waitsForReads: true,
  });
