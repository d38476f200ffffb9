import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { ShareIcon } from '@/components/ui/share-icon';
import { useRouteParams } from '@/navigation/route-params';

import { MOCKUP_COLORS } from './constants';
import { ModelGallery } from './gallery/model-gallery';
import { MockupLoadState } from './mockup-load-state';
import { ProductSheet } from './sheet/product-sheet';
import { useProductSheetMotion } from './sheet/sheet-motion';
import { useMockupProduct } from './use-mockup-product';

const STAGE = { colors: ['#E8F8FB', '#F7F7FA', '#E2F2F6'], locations: [0, 0.58, 1] } as const;

/** A product that was just made, worn by people, and one tap from being bought. */
export function MockupProductScreen() {
  const { id = '', color, surfaces = '', sellingPoint } = useRouteParams();
  const { width } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // Both outlive the loading state: after signing in, the sheet is as it was.
  const product = useMockupProduct(id, {
    initialColor: color,
    surfaces: surfaces.split(',').filter(Boolean),
    sellingPoint,
  });
  const motion = useProductSheetMotion(width, insets.bottom);

  if (product.isLoading || product.isError) {
    return (
      <MockupLoadState
        error={product.isError}
        onBack={product.goBack}
        onRetry={product.retry}
        topInset={insets.top}
      />
    );
  }
  return (
    <View className="flex-1" style={{ backgroundColor: MOCKUP_COLORS.background }}>
      <Gradient
        className="flex-1 overflow-hidden"
        end={{ x: 1, y: 0.5 }}
        start={{ x: 0, y: 0.5 }}
        {...STAGE}
      >
        <ModelGallery
          bottomInset={insets.bottom}
          items={product.galleryItems}
          onSelectedColorChange={product.options.onSelectColor}
          selectedColor={product.options.selectedColor}
          sheetExtraHeight={motion.sheetExtraHeight}
          sheetGeometry={motion.sheetGeometry}
          sheetProgress={motion.progress}
        />
        <ProductSheet motion={motion} product={product} screenWidth={width} />
        <MockupTopActions onBack={product.goBack} onShare={product.share} topInset={insets.top} />
      </Gradient>
    </View>
  );
}

type MockupTopActionsProps = { topInset: number; onBack: () => void; onShare: () => void };

/** Over the photographs, which still take the swipes between the two buttons. */
function MockupTopActions({ topInset, onBack, onShare }: MockupTopActionsProps) {
  const { _ } = useLingui();
  const disc = { backgroundColor: MOCKUP_COLORS.surface };
  return (
    <AppBar
      className="absolute inset-x-0 justify-between"
      pointerEvents="box-none"
      style={{ top: topInset }}
      testID="mockup-top-actions"
    >
      <AppBarAction accessibilityLabel={_('SmBcVU' /* Back */)} onPress={onBack} style={disc}>
        <Icon as={CaretLeftIcon} color={MOCKUP_COLORS.textPrimary} size={14} weight="regular" />
      </AppBarAction>
      <AppBarAction accessibilityLabel={_('HyJh51' /* Share */)} onPress={onShare} style={disc}>
        <ShareIcon color={MOCKUP_COLORS.textPrimary} height={14.3753} width={17.5} />
      </AppBarAction>
    </AppBar>
  );
}
