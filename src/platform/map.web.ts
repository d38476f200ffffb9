/*
 * Answers map calls in a browser from a short fixed list of places. The position and the address
 * can be changed through device settings, while searches filter the list by keyword and type. The
 * privacy and init calls are only recorded and change no later answer.
 */
import { deviceSetting, recordDeviceCall } from './browser-console';

const HERE = { latitude: 31.2304, longitude: 121.4737 };
const ADDRESS = {
  province: '上海市',
  city: '上海市',
  district: '黄浦区',
  township: '南京东路街道',
};

/**
 * The distances are fixed numbers, not worked out: every place shares the location HERE, and
 * moving "map.location" changes none of them. Ids follow the order, from place-0 to place-5.
 */
const PLACES = [
  { name: '南京东路小区', address: '南京东路 100 弄', typeCode: '120300', distance: 120 },
  { name: '外滩中心', address: '延安东路 222 号', typeCode: '120201', distance: 640 },
  { name: '人民广场地铁站', address: '人民大道 1 号', typeCode: '150500', distance: 380 },
  { name: '上海书城', address: '福州路 465 号', typeCode: '060400', distance: 450 },
  { name: '黄浦区图书馆', address: '福建南路 26 号', typeCode: '140500', distance: 820 },
  { name: '第一食品商店', address: '南京东路 720 号', typeCode: '060400', distance: 300 },
].map((place, index) => ({
  ...place,
  id: `place-${index}`,
  provinceName: ADDRESS.province,
  cityName: ADDRESS.city,
  adName: ADDRESS.district,
  location: HERE,
}));

/** A type stands for all that begin as it does, up to its zeros. */
const isOfType = ({ typeCode }: { typeCode: string }, types: string) =>
  types.split('|').some((type) => typeCode.startsWith(type.replace(/(00)+$/, '')));

/**
 * An empty keyword is part of every string and so finds all places.
 */
const matching = (keyword: string) =>
  PLACES.filter(({ name, address }) => name.includes(keyword) || address.includes(keyword));

export const map: typeof import('./map').map = {
  getPrivacyStatus: async () => ({ isReady: false }),
  setPrivacyConfig: async (config) => recordDeviceCall('map.setPrivacyConfig', config),
  init: async () => recordDeviceCall('map.init'),
  setLocatingWithReGeocode: async () => {},
  getCurrentLocation: async () => deviceSetting('map.location', HERE),
  reGeocode: async () => ({ addressComponent: deviceSetting('map.address', ADDRESS) }),
  // Centre, radius and page size are ignored. With an empty keyword and the types "120000|060400",
  // the prefixes are "12" and "0604", which leave four places, sorted to 120, 300, 450 and 640.
  // Sorting is done on a filtered copy, so PLACES keeps its order.
  searchNearby: async ({ keyword, types }) => ({
    pois: matching(keyword)
      .filter((place) => !types || isOfType(place, types))
      .sort((one, other) => one.distance - other.distance),
  }),
  getInputTips: async ({ keyword }) => ({ tips: matching(keyword) }),
};
