/** The first year with orders. */
export const MIN_YEAR = 2023;
export const PAGE_SIZE = 10;

export const ORDER_TABS = ['all', 'pending', 'processing', 'shipping', 'completed'] as const;
export type OrderTab = (typeof ORDER_TABS)[number];

/** What a tab asks the server for; nothing for all orders. */
export const TAB_STATUS_FILTER: Record<OrderTab, string | undefined> = {
  all: undefined,
  pending: 'PENDING',
  processing: 'PAID,PROCESSING',
  shipping: 'SHIPPED',
  completed: 'RECEIVED',
};

/** The orders of these statuses are counted on the tab. */
export const TAB_BADGE_STATUSES: Record<OrderTab, string[]> = {
  all: [],
  pending: ['PENDING'],
  processing: ['PAID', 'PROCESSING'],
  shipping: ['SHIPPED'],
  completed: ['RECEIVED'],
};

export const TAB_LABEL: Record<OrderTab, string> = {
  all: '8w35T_' /* All */,
  pending: 'GuX4x_' /* Unpaid */,
  processing: 'Kod4G6' /* Processing */,
  shipping: 'R3i3vC' /* Shipping */,
  completed: 'F0C_t1' /* Done */,
};

export const countInTab = (tab: OrderTab, stats: Record<string, number> = {}): number =>
  TAB_BADGE_STATUSES[tab].reduce((sum, status) => sum + (stats[status] ?? 0), 0);

const LABELS = new Map([
  ['PENDING', 'GuX4x_' /* Unpaid */],
  ['PAID', 'NgiYq9' /* Paid */],
  ['PROCESSING', 'Kod4G6' /* Processing */],
  ['SHIPPED', 'VwWGDl' /* Shipped */],
  ['RECEIVED', 'BPBZfO' /* Received */],
  ['CLOSED', 'ouFdWb' /* Closed */],
  ['REFUNDED', '4v4sXa' /* Refunded */],
  ['PARTIAL_REFUNDED', 'f01dJD' /* Partly refunded */],
]);
const UNKNOWN = 'EgNTyk'; /* Unknown status */

/** The id of the text. */
export const getStatusLabel = (status: string): string => LABELS.get(status) ?? UNKNOWN;

const REFUNDS = ['REFUNDED', 'PARTIAL_REFUNDED'];
const UNDER_WAY = ['PENDING', 'PAID', 'PROCESSING', 'SHIPPED'];

/** The class of a text. The brand colour has to win against the text's own. */
export function getStatusColor(status: string): string {
  if (REFUNDS.includes(status)) return 'text-destructive';
  return UNDER_WAY.includes(status) ? 'text-content-brand!' : 'text-muted-foreground';
}
