import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import type { ManagedProduct } from '@/features/product/managed/schema';

import { ProductStatusBadge } from '../status-badge';

type StatusCardProps = {
  product: ManagedProduct;
  /** Missing when no other status is possible. */
  onChange?: () => void;
};

export function StatusCard({ product: { id, status }, onChange }: StatusCardProps) {
  const { _ } = useLingui();
  return (
    <Panel className="mx-page-gutter flex-row items-center gap-3 py-2">
      <ProductStatusBadge status={status} />
      <Typography className="flex-1 text-xs" color="muted" numberOfLines={1} selectable>
        ID {id}
      </Typography>
      {onChange && (
        <Pressable
          className="min-h-12 flex-row items-center gap-1 active:opacity-pressed"
          onPress={onChange}
          role="button"
        >
          <Typography className="text-sm text-content-brand" weight="semibold">
            {_('aANQlT' /* Change status */)}
          </Typography>
          <Icon as={CaretRightIcon} className="text-content-brand" size={14} />
        </Pressable>
      )}
    </Panel>
  );
}
