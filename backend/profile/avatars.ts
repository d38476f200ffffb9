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

const AVATARS = [
  series('people', bilingual('人物', 'People'), 17, portraitPicture),
  series('pets', bilingual('小动物', 'Animals'), 12, (seed) => {
    return artPicture({ style: 'mascot', seed }, 1).url;
  }),
  series('badges', bilingual('徽章', 'Badges'), 9, (seed) => {
    return artPicture({ style: 'badge', seed }, 1).url;
  }),
];

/** The pictures that people can choose for themselves, as `toolkit.shared(createAvatars)`. */
export function createAvatars() {
  const withdrawn = new Set<string>();
  const offered = () =>
    AVATARS.map((one) => ({
      ...one,
      avatars: one.avatars.filter(({ id }) => !withdrawn.has(id)),
    }));
  return {
    offered,
    find: (id: string) =>
      offered().flatMap(({ avatars }) => avatars.find((one) => one.id === id) ?? [])[0],
    withdraw: (id: string) => void withdrawn.add(id),
  };
}
