import type { MessageDescriptor } from '@lingui/core';

import type { PhotoAlbum } from '@/platform/photo-library';

type Translate = (message: MessageDescriptor) => string;
type Album = Pick<PhotoAlbum, 'id' | 'title'> & { assetCount?: number };
export type PhotoAlbumOption = { id: string; title: string };

/** Kinds of albums that phones make, in the order in which they are offered, with their names. */
const GROUPS: [label: string, ...aliases: string[]][] = [
  ['5cP503' /* Camera */, 'Camera', 'Camera Roll', '相机', '相機', '相机胶卷', '相機膠卷'],
  ['RHzF7A' /* Photos */, 'DCIM', '相册', '相冊', '相簿'],
  [
    'NQJnp_' /* Screenshots */,
    ...['Screenshots', 'Screenshot', 'Screen Shots', 'Screen Capture', 'Screen Captures'],
    ...['截图', '截屏', '屏幕截图', '屏幕截圖', '螢幕截圖', '屏幕快照', '螢幕快照'],
  ],
  ['E9UCLb' /* Downloads */, 'Download', 'Downloads', '下载', '下載'],
  [
    '0aRm7V' /* collect */,
    ...['Favorites', 'Favourites', 'Favorite', 'Favourite'],
    ...['收藏', '个人收藏', '個人收藏', '我的最爱', '我的最愛'],
  ],
  ['fqFdcn' /* WeChat */, 'WeChat', 'WeiXin', '微信'],
  ['xsq7lL' /* QQ */, 'QQ', 'QQ Images', 'QQ Image', 'QQ图片', 'QQ圖片'],
  ['rf0rWE' /* Weibo */, 'Weibo', 'SinaWeibo', '微博'],
  ['J5zuVn' /* Xiaohongshu */, 'Xiaohongshu', 'RedNote', '小红书', '小紅書'],
  [
    't5JJx-' /* Images */,
    ...['Pictures', 'Images', 'Saved Pictures', '图片', '圖片', '保存的图片', '儲存的圖片'],
  ],
  ['R9IMFz' /* Bluetooth */, 'Bluetooth', '蓝牙', '藍牙'],
  [
    'xlHGsR' /* Recents */,
    ...['Recents', 'Recently Added', '最近项目', '最近項目', '最近添加', '最近加入'],
  ],
  ['0Pd5mr' /* Selfies */, 'Selfies', 'Selfie', '自拍'],
  ['cn5OsJ' /* Portraits */, 'Portrait', 'Portraits', '人像'],
  ['fxGm3W' /* Panoramas */, 'Panorama', 'Panoramas', '全景'],
  [
    'jmiGzM' /* Live photos */,
    ...['Live Photos', 'Motion Photos', '实况照片', '實況照片', '动态照片', '動態相片'],
  ],
  ['zBOlV5' /* Bursts */, 'Burst', 'Bursts', '连拍', '連拍'],
];

/** "DCIM/Screen_Shots/" and "Screenshots" are the same. */
const matchKey = (name: string): string =>
  (
    name
      .trim()
      .replace(/[/\\]+$/, '')
      .split(/[/\\]/)
      .pop() ?? ''
  )
    .toLowerCase()
    .replace(/[\s_-]+/g, '');

const groupByName = new Map(
  GROUPS.flatMap(([, ...aliases], group) => aliases.map((alias) => [matchKey(alias), group])),
);

/** Titles that look alike count as the same. */
const labelKey = (title: string): string => title.normalize('NFKC').trim().toLowerCase();

/**
 * The albums of the phone as tabs, known kinds first. The largest album of each kind has the kind's
 * name in the user's language, and no two tabs, nor those of `reserved`, read the same.
 */
export function getPhotoAlbumOptions(
  albums: Album[],
  translate: Translate,
  reserved: string[] = [],
): PhotoAlbumOption[] {
  const byId = new Map(albums.map((album) => [album.id, album] as const).reverse());
  const sorted = albums
    .filter((album) => byId.get(album.id) === album)
    .map((album) => ({ album, group: groupByName.get(matchKey(album.title)) ?? GROUPS.length }))
    .sort((one, other) => one.group - other.group);

  const largest = new Map<number, Album>();
  for (const { album, group } of sorted) {
    const known = largest.get(group);
    const isLarger = !known || (album.assetCount ?? 0) > (known.assetCount ?? 0);
    if (group < GROUPS.length && isLarger) largest.set(group, album);
  }

  const used = new Set(reserved.map(labelKey));
  const unique = (base: string): string => {
    let title = base;
    for (let number = 2; used.has(labelKey(title)); number += 1) {
      title = translate({ id: 'xP3vSi' /* {title} {number} */, values: { title: base, number } });
    }
    used.add(labelKey(title));
    return title;
  };
  const titles = new Map<Album, string>();
  for (const [group, album] of largest) {
    titles.set(album, unique(translate({ id: GROUPS[group]?.[0] ?? '' })));
  }
  return sorted.map(({ album, group }) => {
    const alias = used.has(labelKey(album.title)) ? GROUPS[group]?.[1] : undefined;
    return { id: album.id, title: titles.get(album) ?? unique(alias ?? album.title) };
  });
}
