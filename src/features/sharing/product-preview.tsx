import { useLingui } from '@lingui/react';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { PriceText } from '@/components/ui/price-text';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useBusyRun } from '@/lib/one-run';

type ProductPreviewProps = {
  imageUrl: string;
  title: string;
  displayPrice: string;
  onSavePoster: () => Promise<unknown>;
};

/** Floats above the sheet that sends it. */
export function ProductPreview({
  imageUrl,
  title,
  displayPrice,
  onSavePoster,
}: ProductPreviewProps) {
  const { _ } = useLingui();
  const [savePoster, isSaving] = useBusyRun(onSavePoster);
  return (
    <View className="w-[55%] max-w-80 overflow-hidden rounded-card-compact bg-card">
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
          {...ariaState({ busy: isSaving, disabled: isSaving })}
          accessibilityLabel={_('j7uUMg' /* Save poster */)}
          className="absolute top-2 right-2 size-8 items-center justify-center rounded-full bg-black/40 active:opacity-pressed"
          disabled={isSaving}
          hitSlop={8}
          onPress={() => void savePoster()}
          role="button"
        >
          {isSaving ? (
            <Spinner color="#FFFFFF" size="sm" />
          ) : (
            <Icon as={DownloadSimpleIcon} color="#FFFFFF" size={18} />
          )}
        </Pressable>
      )}
    </View>
  );
}
