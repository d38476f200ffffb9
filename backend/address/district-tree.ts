import { areaList } from '@vant/area-data';

import { STREETS } from './streets';

export type Division = { adcode: string; name: string; children: Division[] };

/** What stands in the list of cities and is none. */
const NAMES: Record<string, string> = { 县: '重庆郊县' };
const GROUPS = ['省直辖县', '自治区直辖县级行政区划'];
/** Delivered to as a whole. */
const UNDIVIDED = ['澳门特别行政区'];

const CITIES = Object.entries(areaList.city_list);
const DISTRICTS = Object.entries(areaList.county_list);

const divisions = (list: [adcode: string, name: string][], parent = ''): Division[] =>
  list
    .filter(([adcode]) => adcode.startsWith(parent))
    .map(([adcode, name]) => ({ adcode, name: NAMES[name] ?? name, children: [] }));

const districtsOf = ({ adcode }: Division) =>
  divisions(DISTRICTS, adcode.slice(0, 4)).map((district) => ({
    ...district,
    children: (STREETS[district.adcode] ?? '')
      .split(' ')
      .filter(Boolean)
      .map((name, index) => ({
        adcode: `${district.adcode}${String(index + 1).padStart(3, '0')}`,
        name,
        children: [],
      })),
  }));

const citiesOf = ({ adcode, name }: Division) =>
  UNDIVIDED.includes(name)
    ? []
    : divisions(CITIES, adcode.slice(0, 2)).flatMap((city) =>
        GROUPS.includes(city.name) ? districtsOf(city) : { ...city, children: districtsOf(city) },
      );

/** Provinces, cities, districts, and of a few districts their streets. */
export const PROVINCES: Division[] = divisions(Object.entries(areaList.province_list)).map(
  (province) => ({
    ...province,
    children: citiesOf(province),
  }),
);
