import type { ManagedProductStatus } from './schema';

export const PRODUCT_MANAGE_TABS = ['all', 'unlisted', 'listed', 'delisted'] as const;
export type ProductManageTab = (typeof PRODUCT_MANAGE_TABS)[number];

export const TAB_STATUS_FILTER: Record<ProductManageTab, ManagedProductStatus | undefined> = {
  all: undefined,
  unlisted: 'UNLISTED',
  listed: 'LISTED',
  delisted: 'DELISTED',
};

export const TAB_LABEL: Record<ProductManageTab, string> = {
  all: '8w35T_' /* All */,
  unlisted: 'QnHqZ9' /* Not listed */,
  listed: 'lFfZOI' /* For sale */,
  delisted: 'nJa2Wu' /* Taken down */,
};
export const STATUS_LABEL: Record<string, string | undefined> = {
  UNLISTED: TAB_LABEL.unlisted,
  LISTED: TAB_LABEL.listed,
  DELISTED: TAB_LABEL.delisted,
};
