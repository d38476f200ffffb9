import { act } from '@testing-library/react-native';

import { userProfileKeys, useUserProfile } from '@/features/people/own-profile';
import { queryClient } from '@/lib/query-client';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useUpgradeCreator } from './mutations';
import { creatorVerificationKeys, useCreatorVerificationStatus } from './queries';

const app = runGallery();
const UPGRADE = 'POST /creator-verifications/upgrade';

const useUpgrade = () => ({
  status: useCreatorVerificationStatus(),
  profile: useUserProfile(),
  upgrade: useUpgradeCreator().mutateAsync,
});

async function openUpgrade(creator: { boughtOwnDesign?: boolean; verifiedAt?: number | null }) {
  app.seed({
    creatorProgramme: {
      of: { shuyao: { boughtOwnDesign: false, verifiedAt: null, ...creator } },
    },
  });
  await app.signInAs('shuyao');
  return app.mount(useUpgrade, ({ status, profile }) => status.isSuccess && profile.isSuccess);
}

/** What the cache has at this moment; the screen follows a little later. */
const known = (queryKey: readonly unknown[]) => queryClient.getQueriesData({ queryKey })[0]?.[1];

test.each([
  ['answered', {}],
  ['made, though its answer was lost', { loseAnswer: true }],
])('an upgrade ends when everybody on screen knows of it: %s', async (_case, fate) => {
  const { result, unmount } = await openUpgrade({ boughtOwnDesign: true });
  app.switches.arm(UPGRADE, fate);
  expect(result.current.status.data).toMatchObject({ verified: false, taskCompleted: true });
  await act(async () => result.current.upgrade());
  expect(known(creatorVerificationKeys.all)).toMatchObject({ verified: true });
  expect(known(userProfileKeys.all)).toMatchObject({ creatorVerified: true });
  await unmount();
});

test.each([
  ['the server refuses it', { status: 409, code: 'TASK_NOT_COMPLETED' }, false],
  ['it is refused in an answer that looks successful', { status: 200 }, false],
])('an upgrade that fails tells so, and shows what is true: %s', async (_case, fate, verified) => {
  const { result, unmount } = await openUpgrade({ boughtOwnDesign: true });
  app.switches.arm(UPGRADE, fate);
  await act(async () => expect(result.current.upgrade()).rejects.toThrow());
  expect(known(creatorVerificationKeys.all)).toMatchObject({ verified });
  await unmount();
});

test('a creator who upgrades again gets a failure and a fresh profile', async () => {
  const { result, unmount } = await openUpgrade({ boughtOwnDesign: true });
  app.seed({ creatorProgramme: { of: { shuyao: { verifiedAt: Date.now() } } } });
  await act(async () => expect(result.current.upgrade()).rejects.toThrow());
  expect(known(userProfileKeys.all)).toMatchObject({ creatorVerified: true });
  await unmount();
});
