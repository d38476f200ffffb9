import { useLingui } from '@lingui/react';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { TShirtIcon } from 'phosphor-react-native/src/icons/TShirt';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useBusyRun } from '@/lib/one-run';

import { saveImageToAlbum } from '../meme-files';
import { Appearing } from '../appearing';
import { Checkerboard } from './checkerboard';

type StickerResultProps = { uri: string; size: number; onPrint: () => void };

/** The finished meme, to keep or to wear. */
export function StickerResult({ uri, size, onPrint }: StickerResultProps) {
  const { _ } = useLingui();
  const [save, isSaving] = useBusyRun(() => saveImageToAlbum(uri));
  return (
    <View className="items-center gap-6">
      <View className="overflow-hidden rounded-card" style={{ width: size, height: size }}>
        <Checkerboard height={size} width={size} />
        <Appearing className="flex-1">
          <Image
            accessibilityLabel={_('Vfatvn' /* Your meme */)}
            className="size-full"
            contentFit="contain"
            imageDelivery="source"
            source={uri}
            transition={0}
          />
        </Appearing>
      </View>
      <View className="flex-row gap-3" style={{ width: size }}>
        <Button className="flex-1 px-2" disabled={isSaving} onPress={save} variant="secondary">
          <Icon as={DownloadSimpleIcon} />
          <Button.Label>{_('JU8Nhl' /* Save image */)}</Button.Label>
        </Button>
        <Button className="flex-1 px-2" onPress={onPrint} variant="primary">
          <Icon as={TShirtIcon} />
          <Button.Label>{_('mQYQuq' /* Print it */)}</Button.Label>
        </Button>
      </View>
    </View>
  );
}
