import type { ReactNode } from 'react';
import { Pressable, View, type ViewProps } from 'react-native';

import { cn } from './class-names';
import { Image, type ImageProps } from './image';
import { PriceText } from './price-text';
import { Typography } from './typography';

const PICTURE_SIZES = { sm: 'size-16', md: 'size-20', lg: 'size-24', xl: 'size-28' } as const;

export type ProductRowProps = Omit<ViewProps, 'children'> & {
  /** The address of the picture; without one its place stays empty. */
  picture: ImageProps['source'] | undefined;
  /** In cells that a list recycles, names the item. */
  recyclingKey?: string;
  pictureSize?: keyof typeof PICTURE_SIZES;
  /** A word over the corner of the picture, such as the size. */
  tag?: string;
  name: string;
  /** Colour, size and material; something drawn when they can be changed. */
  options?: ReactNode;
  /** An amount without its currency, or a price drawn otherwise. */
  price?: ReactNode;
  /** At the end of the price's line: how many, or the buttons that change it. */
  count?: ReactNode;
  /** Before the picture, such as a tick. */
  leading?: ReactNode;
  /** Under the price, such as badges. */
  children?: ReactNode;
  /** For a press beside the controls in the row. */
  onPress?: () => void;
};

/** One product in a cart, an order or a checkout. */
export function ProductRow({
  picture,
  recyclingKey,
  pictureSize = 'md',
  tag,
  name,
  options,
  price,
  count,
  leading,
  children,
  onPress,
  className,
  ...props
}: ProductRowProps) {
  const content = (
    <>
      {leading}
      <View>
        <Image
          accessible={false}
          containerClassName={cn('rounded-card-tight', PICTURE_SIZES[pictureSize])}
          imageDelivery="thumbnail"
          recyclingKey={recyclingKey}
          source={picture}
        />
        {tag ? (
          <View className="absolute top-1 right-1 max-w-full rounded-badge bg-media-scrim px-1.5">
            <Typography
              className="text-2xs text-media-foreground"
              numberOfLines={1}
              weight="semibold"
            >
              {tag}
            </Typography>
          </View>
        ) : null}
      </View>
      <View className="flex-1 gap-1">
        <Typography
          numberOfLines={2}
          // The row itself is no element for screen readers, or its controls would be hidden.
          onPress={onPress}
          role={onPress && 'button'}
          className="text-sm"
          weight="medium"
        >
          {name}
        </Typography>
        {typeof options === 'string' ? (
          options !== '' && (
            <Typography className="text-xs" color="muted" numberOfLines={2}>
              {options}
            </Typography>
          )
        ) : (
          <View className="flex-row">{options}</View>
        )}
        {(price !== undefined || count !== undefined) && (
          // Without room for both, the count moves down: a price is never cut short.
          <View className="mt-auto flex-row flex-wrap items-center gap-x-2 gap-y-1.5">
            {isAmount(price) ? <PriceText amount={String(price)} className="max-w-full" /> : price}
            <View className="ml-auto">
              {isAmount(count) ? (
                <Typography className="text-sm" color="muted">
                  ×{count}
                </Typography>
              ) : (
                count
              )}
            </View>
          </View>
        )}
        {children}
      </View>
    </>
  );
  const classes = cn('flex-row gap-3', className);
  if (!onPress) {
    return (
      // Its users dim it now and then.
      <View className={classes} collapsable={false} {...props}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      accessible={false}
      className={cn(classes, 'active:opacity-pressed')}
      onPress={onPress}
      tabIndex={-1}
      {...props}
    >
      {content}
    </Pressable>
  );
}

const isAmount = (content: ReactNode): content is string | number =>
  typeof content === 'string' || typeof content === 'number';
