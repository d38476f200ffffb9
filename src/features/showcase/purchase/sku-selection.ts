/*
 * Holds one piece of state, the id of the chosen variant, and derives the rest from it on each
 * render: the variant itself, the colours and sizes on offer and the two handlers. A press on a
 * colour or size looks up the variant that fits best and stores its id, and the next render finds
 * that variant in the current list. Keeping an id and no object means that fresh product data
 * takes effect at once.
 */
import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { useCatalog } from '@/features/product/catalog-metadata';
import type { Product, ProductColor, ProductSku } from '@/features/product/data/schema';

import {
  candidateSkus,
  defaultSku,
  offeredColors,
  offeredSizes,
  skuInColor,
  skuInSize,
} from './sku-choice';

export type MockupSkuOptions = {
  colorOptions: ProductColor[];
  /** Empty when there is nothing to sell. */
  selectedColor: string;
  onSelectColor: (color: string) => void;
  availableSizes: string[];
  selectedSize: string;
  onSelectSize: (size: string) => void;
};

/**
 * Stands in for the variant while the list is empty, so that sizes and handlers need no null
 * check. No lookup can find anything in an empty list, so nothing gets selected through it.
 */
const NO_SKU = { color: '', size: '', skuMaterial: '' };

/** Which variant the showcase sells. The shopper chooses colour and size; the material follows. */
export function useMockupSkuSelection(
  product: Product | undefined,
  colors: ProductColor[] | undefined,
  initialColor: string | undefined,
  isDemo = false,
): { selectedSku: ProductSku | null; options: MockupSkuOptions } {
  const { sizeOrder } = useCatalog();
  const demoColorNames = useDemoColorNames();
  const [selectedId, setSelectedId] = useState<string | null>(null);

  const skus = candidateSkus(product, isDemo);
  const selectedSku = skus.find(({ id }) => id === selectedId) ?? defaultSku(skus, initialColor);
  // Signing in empties the cache, and the choice must still stand when the product is back.
  const isKnown = isDemo || product !== undefined;
  const validId = selectedSku?.id ?? null;
  // Setting state during render makes React render again at once, before the children see the
  // outdated id. It ends after one extra pass: if the stored id "b" is gone and "a" is the
  // default, "a" is stored, found, and equal the next time.
  if (isKnown && validId !== selectedId) setSelectedId(validId);

  const current = selectedSku ?? NO_SKU;
  const colorOptions = offeredColors(skus, colors, isDemo).map((color) =>
    isDemo ? { ...color, displayName: demoColorNames[color.colorIdentifier]! } : color,
  );
  // A lookup without a result leaves the choice as it was.
  const select = (sku: ProductSku | undefined) => {
    if (sku) setSelectedId(sku.id);
  };
  return {
    selectedSku,
    options: {
      colorOptions,
      selectedColor: selectedSku?.color ?? colorOptions[0]?.colorIdentifier ?? '',
      // This can change size and material too: if the new colour lacks the current size, the
      // nearest variant brings its own.
      onSelectColor: (color) => select(skuInColor(skus, color, current)),
      availableSizes: offeredSizes(skus, current, sizeOrder),
      selectedSize: current.size,
      onSelectSize: (size) => select(skuInSize(skus, size, current)),
    },
  };
}

/**
 * Keyed by colour identifier. A new demo colour needs an entry here, because its name is looked up
 * without a fallback.
 */
function useDemoColorNames(): Record<string, string> {
  const { _ } = useLingui();
  return {
    WHITE: _('NeUkde' /* White */),
    BLACK: _('irlMn5' /* Black */),
    MIST_BLUE: _('0pmNiU' /* Mist blue */),
    DUSTY_PINK: _('jeC_lo' /* Dusty pink */),
    CREAM: _('3odVtf' /* Cream */),
    LILAC: _('OX8HHK' /* Lilac */),
  };
}
