/*
 * Lists a product's specifications in a bottom sheet, with the first three also set out as cells
 * at the top. Everything comes from the caller, which keeps the sheet in its tree and switches it
 * with a flag.
 */
import { useLingui } from '@lingui/react';
import { useWindowDimensions, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';
import type { Product } from '@/features/product/data/schema';

type ProductParamsModalProps = {
  visible: boolean;
  /**
   * Given to both the sheet and its header, so either way of closing ends in the same state
   * change.
   */
  onClose: () => void;
  /**
   * The order decides what is highlighted. Five entries give three cells and five rows, because
   * the first three are repeated in the list; one entry gives a single cell across the full width;
   * none leaves only the header.
   */
  params: Product['params'];
};

/** What a product is made of, the most important first. */
export function ProductParamsModal({ visible, onClose, params }: ProductParamsModalProps) {
  const { _ } = useLingui();
  // Read from a hook, so the limit of 70 percent follows a rotated or resized window: 800 gives
  // 560.
  const { height } = useWindowDimensions();
  const title = _('i1gR_L' /* Specifications */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      maxContentHeight={height * 0.7}
      onClose={onClose}
      visible={visible}
    >
      <SheetHeader align="center" crossSize={24} onClose={onClose} title={title} />
      <BottomSheetScrollView contentContainerClassName="gap-4 px-4 pt-2 pb-4">
        {params.length > 0 && (
          <View className="flex-row gap-2">
            {params.slice(0, 3).map(({ label, value }, index) => (
              <View
                className="flex-1 items-center gap-1 rounded-card-tight bg-muted-surface/50 px-1 py-3"
                key={index}
              >
                <Typography className="text-sm" numberOfLines={1} weight="semibold">
                  {value}
                </Typography>
                <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
                  {label}
                </Typography>
              </View>
            ))}
          </View>
        )}
        <View>
          {params.map(({ label, value }, index) => (
            <View className="flex-row items-start border-b border-border/50 py-3.5" key={index}>
              <Typography className="w-20 shrink-0 text-sm text-muted-foreground">
                {label}
              </Typography>
              <Typography className="flex-1 text-sm" numberOfLines={2}>
                {value}
              </Typography>
            </View>
          ))}
        </View>
      </BottomSheetScrollView>
    </BottomSheet>
  );
}
