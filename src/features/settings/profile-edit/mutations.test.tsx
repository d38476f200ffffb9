import { act, waitFor } from '@testing-library/react-native';

import { useSession } from '@/data/session';
import { useGalleryUserProfile } from '@/features/gallery/posts/queries';
import { useUsernameInfo, useUserProfile } from '@/features/people/own-profile';
import { cacheFolder, writeFile } from '@/platform/files';

import { runGallery } from '../../../../tests/support/unit-gallery';
import {
  useChangeDefaultAvatar,
  useChangeUsername,
  useUpdateProfile,
  useUploadAvatar,
  useUploadProfileBanner,
} from './mutations';

const app = runGallery();

const useProfile = () => ({
  user: useSession().data?.user,
  own: useUserProfile().data,
  name: useUsernameInfo().data,
  open: useGalleryUserProfile('linxi').data,
  update: useUpdateProfile().mutate,
  rename: useChangeUsername().mutate,
  choose: useChangeDefaultAvatar().mutate,
  upload: useUploadAvatar().mutate,
  uploadBanner: useUploadProfileBanner().mutate,
});

async function openProfile() {
  await app.signInAs('linxi');
  return app.mount(useProfile, ({ own, name, open }) => Boolean(own && name && open));
}

function photo() {
  const uri = `${cacheFolder}photo.png`;
  writeFile(uri, 'a photo');
  return { uri };
}

const ROUTES = [
  'PATCH /user/profile',
  'PATCH /user/avatar',
  'POST /gallery/avatar',
  'POST /gallery/banner',
];

test.each(['one', 'two', 'three'])(
  'whatever becomes of a series of saves, app and server end alike (%s)',
  async (seed) => {
    const { result, unmount } = await openProfile();
    await app.editAtRandom({ seed, steps: 30, routes: ROUTES }, (random, step) => {
      const { update, choose, upload, uploadBanner } = result.current;
      return [
        () => update({ name: `Name ${step}` }),
        () => update({ description: random.pick([`About ${step}`, null]) }),
        () => update({ followersListVisible: random.chance(0.5) }),
        () => update({ followingListVisible: random.chance(0.5) }),
        () => choose(`avatar-people-${random.whole(1, 17)}`),
        () => upload(photo()),
        () => uploadBanner(photo()),
      ];
    });

    const { name, description, image, banner, followersListVisible, followingListVisible } =
      app.people.named('linxi');
    const address = (url: string | null) => url && new URL(url).pathname;
    await waitFor(() => expect(address(result.current.user?.image ?? null)).toBe(address(image)));
    await waitFor(() => expect(result.current.user?.name).toBe(name));
    const { own, open } = result.current;
    expect(own).toMatchObject({ name, description });
    expect([own?.image, own?.galleryBanner].map((url) => address(url ?? null))).toEqual([
      address(image),
      address(banner),
    ]);
    expect(open).toMatchObject({ name, followersListVisible, followingListVisible });
    await unmount();
  },
  60_000,
);

test('an upload that outlives its account gives the picture to nobody else', async () => {
  const { result, unmount } = await openProfile();
  const before = app.people.named('shuyao').image;
  const release = app.hold('POST /gallery/avatar');
  await act(async () => result.current.upload(photo()));
  await waitFor(() => expect(app.calls('POST /gallery/avatar').at(-1)).toBeDefined());
  await act(async () => app.signInAs('shuyao'));
  const changes = app.calls('PATCH /user/profile').length;
  await release();
  await app.settled();
  expect(app.calls('PATCH /user/profile')).toHaveLength(changes);
  expect(app.people.named('shuyao').image).toBe(before);
  await unmount();
});

test('a name that is saved late shows in no other profile', async () => {
  const { result, unmount } = await openProfile();
  const release = app.hold('PATCH /user/profile');
  await act(async () => result.current.update({ name: 'Mine' }));
  await act(async () => app.signInAs('shuyao'));
  await release();
  await app.settled();
  await waitFor(() => expect(result.current.own?.name).toBe('舒遥'));
  await unmount();
});

test('after a lost answer, the second try finds the name changed, and so does the page', async () => {
  const { result, unmount } = await openProfile();
  app.switches.arm('PUT /username', { loseAnswer: true });
  app.switches.arm('GET /username', { status: 500, times: 4 });
  await act(async () => result.current.rename('linxi_2026'));
  await app.settled();
  expect(result.current.name?.canChange).toBe(true);
  await act(async () => result.current.rename('linxi_2026'));
  await waitFor(() =>
    expect(result.current.name).toEqual({
      username: 'linxi_2026',
      displayUsername: 'linxi_2026',
      canChange: false,
    }),
  );
  await unmount();
});
