import { SPACING_TOKENS } from '@/components/ui/tokens';

const GAP = SPACING_TOKENS.gridGap;
export const PICKER_COLUMNS = 3;

/** The height that so many rows take: whole ones, and the upper part of the next one's pictures. */
export function getImageLibraryViewportHeight(width: number, rows: number): number {
  const gapsBelow = rows % 1 || 1;
  return ((width + GAP) / PICKER_COLUMNS) * rows - gapsBelow * GAP;
}

/** In milliseconds; what is no date counts as the oldest. */
function timeOf(date: string | number): number {
  const time = typeof date === 'number' ? date : Date.parse(date);
  return Number.isFinite(time) ? time : -Infinity;
}

/**
 * The user's library and the phone's photos as one list, newest first. While older photos are still
 * to be read, materials older than the ones that are there wait for them: the photos would land
 * above what the user looks at, and nobody would see them.
 */
export function mixByTime<
  Material extends { createdAt: string | number },
  Photo extends { creationTime: number },
>(materials: Material[], photos: Photo[], hasOlderPhotos: boolean): (Material | Photo)[] {
  const mayWait = hasOlderPhotos && photos.length > 0;
  const dated = [
    ...materials.map((item) => ({ item, time: timeOf(item.createdAt), mayWait })),
    ...photos.map((item) => ({ item, time: timeOf(item.creationTime), mayWait: false })),
  ];
  // Compared, not subtracted: two photos without a date have the time -Infinity.
  dated.sort((a, b) => (a.time === b.time ? 0 : b.time > a.time ? 1 : -1));
  const end = dated.findLastIndex((each) => !each.mayWait) + 1;
  return dated.slice(0, end).map(({ item }) => item);
}
