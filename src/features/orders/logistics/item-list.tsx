import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';

import { QuantityText } from '../quantity-text';
import type { OrderItem } from '../schema';
import { useSpecLine } from '../spec-line';

/** What is in the parcel. */
export const ItemsList = ({ items }: { items: OrderItem[] }) =>
  items.map((item, index) => <ItemRow key={item.id} item={item} showDivider={index > 0} />);

function ItemRow({ item, showDivider }: { item: OrderItem; showDivider: boolean }) {
  const specLine = useSpecLine(item);
  return (
    <View
      className={cn('flex-row items-center gap-3 py-3', showDivider && 'border-t border-border')}
    >
      <Image
        accessible={false}
        containerClassName="size-12 rounded-card-tight"
        imageDelivery="thumbnail"
        source={item.productImage || undefined}
      />
      <View className="flex-1 gap-0.5">
        <Typography className="text-sm" numberOfLines={1} weight="medium">
          {item.productName}
        </Typography>
        {specLine !== '' && (
          <Typography className="text-xs" color="muted" numberOfLines={1}>
            {specLine}
          </Typography>
        )}
      </View>
      <QuantityText>{item.quantity}</QuantityText>
    </View>
  );
}
