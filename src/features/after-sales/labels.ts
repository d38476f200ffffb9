import { MOMENT, readDate } from '@/lib/dates';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { formatAmount, formatYuan } from '@/lib/money';

/** Ids of texts by the codes of the server, which may send newer codes than these. */
const textsBy = (texts: Record<string, string>, other: string) => {
  const known = new Map(Object.entries(texts));
  return (code: string): string => known.get(code) ?? other;
};

export const statusLabel = textsBy(
  {
    PENDING_HANDLING: 'erIHNo' /* Waiting for support */,
    MANUAL_HANDLING: 'E7BBLq' /* Support is handling this */,
    REFUNDING: 'kXDnKW' /* Refund in progress */,
    REFUNDED: 'tYPEKs' /* Refund complete */,
    CLOSED: 'ouFdWb' /* Closed */,
  },
  'lo_NNE' /* Status updated */,
);

export const statusDescription = textsBy(
  {
    PENDING_HANDLING: '8yeai4' /* Your request has been accepted and is awaiting support */,
    MANUAL_HANDLING: 'Iv4ND5' /* Support is looking into your request */,
    REFUNDING: 'P8hW3o' /* Your refund is on its way */,
    REFUNDED: 'UgyRXQ' /* The money has been returned */,
    CLOSED: '3BZ3oe' /* This request has ended. … */,
  },
  'cmVrLi' /* Updates will appear here */,
);

export const refundLabel = textsBy(
  {
    SUCCESS: 'tYPEKs' /* Refund complete */,
    FAILED: 'yMRcNu' /* Refund failed */,
    CLOSED: 'HCo1pV' /* Refund closed */,
  },
  'kXDnKW' /* Refund in progress */,
);

export const eventLabel = textsBy(
  {
    SUBMITTED: 'CUDuh9' /* Request submitted */,
    OTHER: 'nikMyQ' /* Update */,
    REFUND_REQUESTED: 'oheyo-' /* Refund requested */,
    REFUND_SUCCEEDED: 'tYPEKs' /* Refund complete */,
    REFUND_FAILED: 'nLmLTK' /* Refund didn't go through */,
    REFUND_UNKNOWN: '8Nmu5M' /* Confirming refund result */,
    CLOSED: 'N-aYaT' /* Request closed */,
  },
  'fcE6ZP' /* Request updated */,
);

export const isEnded = (status: string): boolean => status === 'REFUNDED' || status === 'CLOSED';

export const formatMoney = (amount: number, currency = 'CNY'): string =>
  currency === 'CNY' ? formatYuan(amount) : `${currency} ${formatAmount(amount)}`;

export const formatDate = (time: string | null, locale: string): string =>
  readDate(time)?.toLocaleString(locale, MOMENT) ?? '—';

/** Writes times as the current language does. */
export const useDateText = () =>
  useInLanguage((locale) => (time: string | null) => formatDate(time, locale));
