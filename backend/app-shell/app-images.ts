import { readFile } from 'node:fs/promises';

import { BANNER_FILM, bannerPicture, groupCodePicture } from '../art/pictures';
import { HERE, ok } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';

type Item = {
  id: string;
  mediaType: 'image' | 'video';
  imageUrl?: string;
  videoUrl?: string;
  linkUrl?: string;
};

/** Small groups of pictures and films that the app shows without a release. */
const GROUPS: Record<string, Item[]> = {
  home_banner: [
    {
      id: 'banner-summer',
      mediaType: 'image',
      imageUrl: bannerPicture('summer'),
      linkUrl: `${HERE}/shop/aju`,
    },
    {
      id: 'banner-film',
      mediaType: 'video',
      imageUrl: BANNER_FILM.still,
      videoUrl: BANNER_FILM.film,
      linkUrl: `${HERE}/activity/first-creation`,
    },
    {
      id: 'banner-luck',
      mediaType: 'image',
      imageUrl: bannerPicture('luck'),
      linkUrl: `${HERE}/app/beta-invitation`,
    },
  ],
  beta_test_group: [
    { id: 'beta-show', mediaType: 'image', imageUrl: groupCodePicture('square') },
    { id: 'beta-save', mediaType: 'image', imageUrl: groupCodePicture('tall') },
  ],
};

/** Bold and plain, in place of the brand's own typeface. */
const BRAND_FONT =
  require.resolve('@expo-google-fonts/noto-sans-sc/900Black/NotoSansSC_900Black.ttf');

export const appImages: Feature<Record<string, Item[]>> = ({ api, site }) => {
  const groups = { ...GROUPS };
  api.get('/metadata/app-images/:slug', (call) => {
    const slug = call.req.param('slug');
    if (!Object.hasOwn(groups, slug)) throw new Refusal('NOT_FOUND');
    return ok({ items: groups[slug] });
  });
  site.get('/app/font/:name', async () => {
    const headers = { 'Content-Type': 'font/ttf' };
    return new Response(new Uint8Array(await readFile(BRAND_FONT)), { headers });
  });
  return { seed: (state) => void Object.assign(groups, state) };
};
