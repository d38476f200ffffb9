import { useLingui } from '@lingui/react';
import { useEffect } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';
import { FlashList } from '@/components/ui/list';
import { Skeleton } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useDesignStore } from '@/features/quick-design/design-store';
import {
  selectFlatMockupPreview,
  useMockupSources,
} from '@/features/quick-design/mockup-sources/queries';
import { usePrintOnDemandTemplates } from '@/features/quick-design/templates/queries';
import type { PrintOnDemandTemplate } from '@/features/quick-design/templates/schema';

const Gap = () => <View className="w-3" />;

/** The products that a design can go onto. A press puts it onto another one. */
export function ProductRail() {
  const { _ } = useLingui();
  const { data: products = [], isPending } = usePrintOnDemandTemplates();
  const selected = useDesignStore(({ selectedCategory }) => selectedCategory);
  const switchTo = useDesignStore(({ switchProductTemplate }) => switchProductTemplate);
  useEffect(() => {
    const [first] = products;
    // The product of an old draft may no longer be made.
    if (first && !products.some(({ slug }) => slug === selected)) switchTo(first.slug);
  }, [products, selected, switchTo]);

  if (isPending) {
    return (
      <View className="h-20 flex-row gap-3 px-page-gutter">
        {[0, 1, 2].map((index) => (
          <Skeleton key={index} className="size-13 rounded-control" />
        ))}
      </View>
    );
  }
  if (products.length === 0) {
    return (
      <View className="h-20 justify-center">
        <Typography align="center" color="muted" type="body-sm">
          {_('TCetNN' /* No products to choose from yet */)}
        </Typography>
      </View>
    );
  }
  const position = products.findIndex(({ slug }) => slug === selected);
  return (
    <View className="h-20" role="radiogroup">
      <FlashList
        contentContainerStyle={{ paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET }}
        data={products}
        extraData={selected}
        horizontal
        // Each product that loads renders the rail again.
        // To the first one it would scroll past the inset before it.
        initialScrollIndex={position > 0 ? position : undefined}
        ItemSeparatorComponent={Gap}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <ProductOption
            onPress={() => switchTo(item.slug)}
            selected={item.slug === selected}
            product={item}
          />
        )}
        showsHorizontalScrollIndicator={false}
      />
    </View>
  );
}

type ProductOptionProps = {
  product: PrintOnDemandTemplate;
  selected: boolean;
  onPress: () => void;
};

function ProductOption({ product, selected, onPress }: ProductOptionProps) {
  const { slug, name, previewImageUrl, colors } = product;
  const { data: sources, isPending } = useMockupSources(slug, 'flat');
  const preview = selectFlatMockupPreview(sources);
  const photo = preview?.imageUrl ?? previewImageUrl ?? colors[0]?.previewImageUrl;
  return (
    <Pressable
      {...ariaState({ checked: selected })}
      accessibilityLabel={name}
      className="h-20 w-16 items-center active:opacity-pressed"
      onPress={onPress}
      role="radio"
    >
      <View
        className={cn(
          'size-13 overflow-hidden rounded-control border border-border bg-card p-1',
          selected && 'border-2 border-control-brand',
        )}
      >
        {isPending ? (
          <Skeleton className="size-full" />
        ) : photo ? (
          <Image
            accessible={false}
            className="size-full"
            contentFit="contain"
            imageDelivery="thumbnail"
            recyclingKey={`${slug}:${preview?.id ?? photo}`}
            source={photo}
          />
        ) : null}
      </View>
      <Typography
        align="center"
        className={cn('mt-1 text-xs', !selected && 'text-muted-foreground')}
        numberOfLines={1}
        weight="semibold"
      >
        {name}
      </Typography>
    </Pressable>
  );
}
