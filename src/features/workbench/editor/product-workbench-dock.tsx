import { useState } from 'react';
import { View } from 'react-native';

import { SPACING_TOKENS } from '@/components/ui/tokens';
import { type CreationTool, CreationToolTabs } from '@/features/image-tools/creation-tool-tabs';
import { ProductRail } from './product-rail';

import { ProductImageTools } from '../tools/product-image-tools';
import { PlacementTools, type PlacementToolsProps } from './placement-tools';

/** The tools of the workbench: a panel, and the tabs that choose what is in it. */
export function ProductWorkbenchDock({
  bottomInset,
  ...placement
}: PlacementToolsProps & { bottomInset: number }) {
  const [activeTool, setActiveTool] = useState<CreationTool<'product'>>('products');
  const isImageTool = activeTool !== 'products' && activeTool !== 'placement';
  return (
    <View
      className="border-t border-border bg-card"
      style={{ paddingBottom: Math.max(bottomInset, SPACING_TOKENS.contentGap) }}
    >
      <View className="h-28 justify-center">
        {activeTool === 'products' && <ProductRail />}
        {activeTool === 'placement' && <PlacementTools {...placement} />}
        <ProductImageTools
          activeTool={isImageTool ? activeTool : null}
          onToolChange={setActiveTool}
        />
      </View>
      <CreationToolTabs activeTool={activeTool} mode="product" onToolChange={setActiveTool} />
    </View>
  );
}
