import { useLingui } from '@lingui/react';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Icon } from '@/components/ui/icon';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';

type CmykInfoSheetProps = { visible: boolean; onClose: () => void };

/** Explains why a print looks a little different from the screen. */
export function CmykInfoSheet({ visible, onClose }: CmykInfoSheetProps) {
  const { _ } = useLingui();
  const title = _('72gOfz' /* Print colors (CMYK) */);
  return (
    <BottomSheet accessibilityLabel={title} handle onClose={onClose} visible={visible}>
      <SheetHeader className="px-5 pt-4" crossSize={22} onClose={onClose} title={title} />
      <BottomSheetScrollView>
        <View className="gap-4 px-5 pt-2 pb-2">
          <Typography type="body-sm">
            {_(
              '6s7MUy' /* A print never matches a screen exactly. The preview is calibrated to real production, so it comes as close as it can. */,
            )}
          </Typography>
          <Explanation
            text={_(
              'MAGgyB' /* A screen gives off its own light, mixed from red, green and blue. Ink on fabric only reflects the light that falls on it, so very bright colors come out softer. */,
            )}
            title={_('N31XQ4' /* Why does it look different? */)}
          />
          <Explanation
            text={_(
              'ysGSqG' /* The four inks of printing: cyan, magenta, yellow and black. All printed colors are mixed from them. */,
            )}
            title={_('7j_7ZI' /* What is CMYK? */)}
          />
          <View className="flex-row gap-3 rounded-card-compact border border-warning/30 bg-warning-soft p-3">
            <Icon as={WarningCircleIcon} className="mt-0.5 text-on-warning-soft" size={18} />
            <View className="flex-1">
              <Explanation
                text={_(
                  '7-YeYc' /* Ink, fabric and light all affect how colors look, bright ones most of all. We always print from your original image; the preview only changes what you see here. */,
                )}
                title={_('KMHiH3' /* Small differences are normal */)}
              />
            </View>
          </View>
        </View>
      </BottomSheetScrollView>
    </BottomSheet>
  );
}

const Explanation = ({ title, text }: { title: string; text: string }) => (
  <View className="gap-1">
    <Typography className="text-sm" weight="semibold">
      {title}
    </Typography>
    <Typography color="muted" type="body-sm">
      {text}
    </Typography>
  </View>
);
