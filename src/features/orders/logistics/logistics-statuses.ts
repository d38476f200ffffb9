export type LogisticsTone = 'success' | 'destructive' | 'primary' | 'muted';

/** The ids of the texts, by the carriers' own codes with their spelling. */
export const LOGISTICS_MAIN_STATUS_LABEL = new Map([
  ['WAIT_ACCEPT', 'U2PCYQ' /* Awaiting pickup */],
  ['ACCEPT', 'hcFcxZ' /* Picked up */],
  ['TRANSPORT', '4690Yk' /* In Transit */],
  ['DELIVERING', 'eW_A0y' /* Out for delivery */],
  ['AGENT_SIGN', '-h65xB' /* Proxy signed */],
  ['SIGN', 'lo7Sv7' /* Signed for */],
  ['FAILED', 'FZdyti' /* Package problem */],
]);
export const LOGISTICS_SUB_STATUS_LABEL = new Map([
  ['RECEIVE', 'kGWPWR' /* Accepted */],
  ['WAIT_ACCEPT', 'U2PCYQ' /* Awaiting pickup */],
  ['ACCEPT', 'hcFcxZ' /* Picked up */],
  ['TRANSPORT', '4690Yk' /* In Transit */],
  ['ON_THE_WAY', 'oZt7vP' /* On the way */],
  ['SEND_ON', 'mu1h1G' /* Forwarded */],
  ['ARRIVE_CITY', 'YcOK-4' /* Arrived in your city */],
  ['DELIVERING', 'eW_A0y' /* Out for delivery */],
  ['STA_INBOUND', '1TZ3R3' /* In locker */],
  ['AGENT_SIGN', '-h65xB' /* Proxy signed */],
  ['SIGN', 'lo7Sv7' /* Signed for */],
  ['STA_SIGN', '0rwux0' /* Locker out */],
  ['RETURN_SIGN', 'W7HSh3' /* Return signed for */],
  ['FAILED', 'FZdyti' /* Package problem */],
  ['TIMEOUT_UNSIGEN', '-4EVmk' /* Delivery Timeout */],
  ['TIMEOUT_NO_UPDATE', 'EuF6-C' /* Stale */],
  ['REFUSE_SIGN', 'SWgxUr' /* Refused */],
  ['DELIVER_ABNORMAL', '5g0Gbn' /* Delivery issue */],
  ['STA_TIMEOUT_UNSIGEN', 'ZcD_hj' /* Not collected in time */],
  ['CONTACT_FAIL', 'lO2LtV' /* Recipient not reachable */],
  ['OVER_AREA', '6jB86g' /* Out of area */],
  ['RETENTION', 'z_QPWp' /* Package held */],
  ['ISSUE', 'ucjACR' /* Package issue */],
  ['RETURN', 'zLm8ls' /* Returned */],
  ['SEND_NO_MESSAGE', '4m5WHw' /* No info */],
  ['DAMAGE', 'Zf4EIm' /* Damaged */],
  ['CANCEL_ORDER', 'hKGosd' /* Shipment cancelled */],
]);

const TONES = new Map<string, LogisticsTone>([
  ['ACCEPT', 'primary'],
  ['TRANSPORT', 'primary'],
  ['DELIVERING', 'primary'],
  ['AGENT_SIGN', 'success'],
  ['SIGN', 'success'],
  ['FAILED', 'destructive'],
]);

export const getLogisticsMainStatusTone = (mainStatus: string): LogisticsTone =>
  TONES.get(mainStatus) ?? 'muted';

export const BADGE_VARIANTS = {
  success: 'success',
  destructive: 'danger',
  primary: 'brand',
  muted: 'secondary',
} as const satisfies Record<LogisticsTone, string>;
