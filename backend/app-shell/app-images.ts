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

export const appImages: Feature<Record<string, Item[]>> = ({ api }) => {
  const groups = { ...GROUPS };
  api.get('/metadata/app-images/:slug', (call) => {
    const slug = call.req.param('slug');
    if (!Object.hasOwn(groups, slug)) throw new Refusal('NOT_FOUND');
    return ok({ items: groups[slug] });
  });
  return { seed: (state) => void Object.assign(groups, state) };
};
