import { bilingual } from '../core/wording';
import type { Shipment, StoredOrder } from './store';

export const CARRIERS = [
  bilingual('云雀速运', 'Lark Express'),
  bilingual('青舟快递', 'Greenboat Parcels'),
];

const STATUS_TEXTS: Record<string, string> = {
  WAIT_ACCEPT: bilingual('等待揽收', 'Waiting to be picked up'),
  ACCEPT: bilingual('已经揽收', 'Collected'),
  TRANSPORT: bilingual('运输途中', 'On its way'),
  DELIVERING: bilingual('正在派送', 'Being delivered'),
  SIGN: bilingual('签收完成', 'Delivered'),
};

/** The usual way of a parcel, by the minutes since it left the factory. */
const WAY = [
  [0, 'ACCEPT', 'ACCEPT', bilingual('快递员已取件，包裹离开工厂', 'Collected from the factory')],
  [
    180,
    'TRANSPORT',
    'ON_THE_WAY',
    bilingual('包裹已从杭州转运中心发出', 'Left the sorting centre in Hangzhou'),
  ],
  [
    1500,
    'TRANSPORT',
    'ARRIVE_CITY',
    bilingual('包裹已到达收货城市的营业点', 'Arrived at the depot in your city'),
  ],
  [
    1700,
    'DELIVERING',
    'DELIVERING',
    bilingual(
      '快递员陈师傅正在派送，电话 139-0013-9002，有问题请拨 0571-88886666-2',
      'Mr Chen is on his way. Phone 139-0013-9002, or call 0571-88886666-2 with questions.',
    ),
  ],
] as const;
const SIGNED = bilingual('包裹已送到，由本人签收', 'Delivered and signed for by the recipient');
const AREA = bilingual('浙江省杭州市', 'Hangzhou, Zhejiang');

const MINUTE = 60_000;

function tracksOf({ shippedAt, receivedAt }: Shipment) {
  const way = WAY.map(([minutes, mainStatus, subStatus, desc]) => ({
    at: shippedAt + minutes * MINUTE,
    mainStatus: mainStatus as string,
    subStatus: subStatus as string,
    desc,
  })).filter(({ at }) => at <= (receivedAt ?? Date.now()));
  if (receivedAt) way.push({ at: receivedAt, mainStatus: 'SIGN', subStatus: 'SIGN', desc: SIGNED });
  return way.reverse();
}

export function logisticsAnswer({ shipment }: StoredOrder) {
  if (!shipment) return null;
  const tracks = tracksOf(shipment);
  const { mainStatus, subStatus } = tracks[0] ?? {
    mainStatus: 'WAIT_ACCEPT',
    subStatus: 'RECEIVE',
  };
  const { number, carrier, courier = '', courierPhone = '', shippedAt, receivedAt } = shipment;
  const days = receivedAt ? Math.max(1, Math.round((receivedAt - shippedAt) / (1440 * MINUTE))) : 0;
  return {
    number,
    mainStatus,
    mainStatusText: STATUS_TEXTS[mainStatus] ?? mainStatus,
    subStatus,
    subStatusText: STATUS_TEXTS[subStatus] ?? '',
    expressCompanyName: carrier,
    expressCompanyLogo: '',
    takeTime: days > 0 ? bilingual(`${days} 天`, days === 1 ? '1 day' : `${days} days`) : '',
    courier,
    courierPhone,
    tracks: tracks.map(({ at, ...track }, index) => ({
      ...track,
      time: new Date(at).toISOString(),
      areaName: index === 0 ? '' : AREA,
    })),
  };
}
