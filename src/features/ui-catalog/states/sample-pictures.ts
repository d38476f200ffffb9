import { ASSET_ORIGIN } from '@/lib/config';

const STYLES = ['koi', 'fruit', 'sunset', 'papercut', 'mushrooms', 'planets', 'arcana', 'bauhaus'];

/** Works that the stand-in backend draws; `ratio` is width by height. */
export const sampleWork = (number: number, ratio = 0.75) => {
  const style = STYLES[number % STYLES.length];
  return `${ASSET_ORIGIN}/pictures/art/${style}/${number}/900x${Math.round(900 / ratio)}.jpg`;
};

export const samplePerson = (number: number) => `${ASSET_ORIGIN}/pictures/person/${number}.jpg`;

export const MISSING_PICTURE = `${ASSET_ORIGIN}/pictures/missing.jpg`;
