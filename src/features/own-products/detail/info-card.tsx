import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import type { ManagedProduct } from '@/features/product/managed/schema';
import { formatProductCardPrice } from '@/lib/money';

import { PriceBoundaries } from '../edit/edit-price-sheet';

type InfoCardProps = {
  product: ManagedProduct;
  canEditPrice: boolean;
  onEdit: (field: 'title' | 'description' | 'price') => void;
};

/** Rows that may be changed open a sheet. */
export function InfoCard({ product, canEditPrice, onEdit }: InfoCardProps) {
  const { _ } = useLingui();
  const { title, description, price, status, permissions } = product;
  const { canEditTitle, canEditDescription, minPrice, maxPrice } = permissions;
  const isEditable = canEditTitle || canEditDescription || canEditPrice;
  if (!isEditable && !title && !description && price === 0) return null;
  return (
    <Panel className="mx-page-gutter p-0">
      <InfoRow
        label={_('bXluqY' /* Product name */)}
        onPress={canEditTitle ? () => onEdit('title') : undefined}
        value={title}
      />
      <Divider />
      <InfoRow
        label={_('9hSn8x' /* Description */)}
        multiline
        onPress={canEditDescription ? () => onEdit('description') : undefined}
        placeholder={_('TmBUCz' /* No description yet */)}
        value={description ?? ''}
      />
      <Divider />
      <InfoRow
        label={_('9Wqk5w' /* Price */)}
        onPress={canEditPrice ? () => onEdit('price') : undefined}
        value={
          <View className="gap-0.5">
            <Typography className="text-commerce-price" weight="bold">
              ¥{formatProductCardPrice(price)}
            </Typography>
            <PriceBoundaries maxPrice={maxPrice} minPrice={minPrice} />
            {status === 'UNLISTED' && (
              <Typography className="text-xs" color="muted">
                {_('V_lRNb' /* You can change it once it is for sale */)}
              </Typography>
            )}
          </View>
        }
      />
    </Panel>
  );
}

const Divider = () => <View className="mx-4 h-px bg-border" />;

type InfoRowProps = {
  label: string;
  value: ReactNode;
  placeholder?: string;
  multiline?: boolean;
  /** Missing for what cannot be changed. */
  onPress?: () => void;
};

function InfoRow({ label, value, placeholder, multiline = false, onPress }: InfoRowProps) {
  const isBlank = typeof value === 'string' && !value.trim();
  return (
    <Pressable
      className={cn(
        'min-h-14 flex-row gap-3 px-4 py-3',
        multiline ? 'items-start py-4.5' : 'items-center',
        onPress && 'active:opacity-pressed',
      )}
      disabled={!onPress}
      onPress={onPress}
      role={onPress && 'button'}
    >
      <Typography className="min-w-25 text-sm" color="muted">
        {label}
      </Typography>
      <View className="flex-1">
        {typeof value === 'string' ? (
          <Typography
            className={cn('text-sm', isBlank && 'text-tertiary-foreground')}
            numberOfLines={multiline ? undefined : 2}
          >
            {isBlank ? placeholder : value}
          </Typography>
        ) : (
          value
        )}
      </View>
      {onPress && <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />}
    </Pressable>
  );
}
