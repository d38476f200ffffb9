import { useLingui } from '@lingui/react';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { Pressable, useWindowDimensions, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { PriceText } from '@/components/ui/price-text';
import { Typography } from '@/components/ui/typography';
import { useOneRun } from '@/lib/one-run';

type ProductPreviewProps = {
  imageUrl: string;
  title: string;
  displayPrice: string;
  onSavePoster: () => Promise<unknown>;
};

/** Of the screen's height, what the sheet below takes. */
const SHEET_SHARE = 0.38;
const CAPTION_HEIGHT = 60;

/** Floats above the sheet, in the middle of what is free there. */
export function ProductPreview({
  imageUrl,
  title,
  displayPrice,
  onSavePoster,
}: ProductPreviewProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const savePoster = useOneRun(onSavePoster);
  const width = 0.55 * window.width;
  const free = (1 - SHEET_SHARE) * window.height - width - CAPTION_HEIGHT;
  return (
    <View
      className="w-[55%] self-center overflow-hidden rounded-card-compact bg-card"
      style={{ marginBottom: Math.max(16, free / 2 + 16) }}
    >
      <Image
        accessible={false}
        containerClassName="aspect-square w-full"
        imageDelivery="card"
        source={imageUrl}
      />
      <View className="gap-0.5 px-3 py-2">
        <Typography numberOfLines={1} type="body-sm" weight="medium">
          {title}
        </Typography>
        {displayPrice !== '' && <PriceText amount={displayPrice} />}
      </View>
      {imageUrl !== '' && (
        <Pressable
          accessibilityLabel={_('j7uUMg' /* Save poster */)}
          className="absolute top-2 right-2 size-8 items-center justify-center rounded-full bg-black/40 active:opacity-pressed"
          hitSlop={8}
          onPress={() => void savePoster()}
          role="button"
        >
          <Icon as={DownloadSimpleIcon} color="#FFFFFF" size={18} />
        </Pressable>
      )}
    </View>
  );
}
