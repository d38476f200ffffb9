import { artPicture, portraitPicture } from '../art/pictures';
import { bilingual } from '../core/wording';

const series = (key: string, name: string, count: number, draw: (slug: string) => string) => ({
  key,
  name,
  avatars: Array.from({ length: count }, (_, index) => {
    const slug = `${key}-${index + 1}`;
    return { id: `avatar-${slug}`, slug, url: draw(slug) };
  }),
});

/** The pictures that people can choose for themselves. */
export const AVATARS = [
  series('people', bilingual('小人', 'People'), 17, portraitPicture),
  series('pets', bilingual('小怪兽', 'Creatures'), 12, (seed) => {
    return artPicture({ style: 'mascot', seed }, 1).url;
  }),
  series('badges', bilingual('徽章', 'Badges'), 9, (seed) => {
    return artPicture({ style: 'badge', seed }, 1).url;
  }),
];
