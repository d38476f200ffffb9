import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { queryScopes } from '@/data/query-scopes';
import { readData } from '@/data/read-data';
import { listOf, text } from '@/data/schema-parts';
import { useViewerId } from '@/data/session';
import { useUntilAnswered } from '@/data/until-answered';
import { apiClient } from '@/lib/api-client';

// The queries add the viewer's id to these keys, so that a late answer never fills in the page of the
// next user. To change a record, name its key without the id.
export const userProfileKeys = {
  all: queryScopes.userProfile,
  detail: () => [...userProfileKeys.all, 'detail'] as const,
};
export const usernameKeys = {
  all: ['username'] as const,
  info: () => [...usernameKeys.all, 'info'] as const,
};
export const avatarKeys = {
  all: ['avatars'] as const,
  library: () => [...avatarKeys.all, 'library'] as const,
};

const userProfileSchema = z.object({
  id: z.string(),
  name: text,
  image: text,
  description: text,
  galleryBanner: text,
  /** False invites to become a creator; absent does not. */
  creatorVerified: z.boolean().nullish().catch(null),
});
export type UserProfile = z.infer<typeof userProfileSchema>;

const usernameSchema = z.object({
  /** The public handle, which also names the shop. */
  username: text,
  displayUsername: text,
  canChange: z.boolean().catch(false),
});
export type UsernameInfo = z.infer<typeof usernameSchema>;

const avatarLibrarySchema = z.object({
  series: listOf(
    z.object({
      key: z.string(),
      name: z.string(),
      avatars: listOf(z.object({ id: z.string(), url: z.string(), slug: text })),
    }),
  ),
});
export type AvatarLibrary = z.infer<typeof avatarLibrarySchema>;
export type LibraryAvatar = AvatarLibrary['series'][number]['avatars'][number];

const ofViewer = (key: readonly string[], viewerId: ReturnType<typeof useViewerId>) => ({
  queryKey: [...key, viewerId ?? ''],
  // Asked before it is known who is signed in, it would only have to be asked again.
  enabled: viewerId !== undefined,
});

/** The signed-in user as they present themselves. */
export const useUserProfile = () =>
  useUntilAnswered(
    useQuery({
      ...ofViewer(userProfileKeys.detail(), useViewerId()),
      queryFn: () => readData(userProfileSchema, apiClient.get('/user/profile')),
    }),
  );
export const fetchUsername = () => readData(usernameSchema, apiClient.get('/username'));
export const useUsernameInfo = () =>
  useUntilAnswered(
    useQuery({ ...ofViewer(usernameKeys.info(), useViewerId()), queryFn: fetchUsername }),
  );
/** Pictures for people who have none of their own. */
export const useAvatarLibrary = () =>
  useUntilAnswered(
    useQuery({
      ...ofViewer(avatarKeys.library(), useViewerId()),
      queryFn: () => readData(avatarLibrarySchema, apiClient.get('/avatars')),
      staleTime: 5 * 60_000,
    }),
  );
