import { useLingui } from '@lingui/react';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { TShirtIcon } from 'phosphor-react-native/src/icons/TShirt';
import { useWindowDimensions, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { beginCreation } from '@/features/creation/begin-creation';
import { useBusyRun } from '@/lib/one-run';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';

import { Appearing } from '../appearing';
import { downloadToCache, saveImageToAlbum } from '../meme-files';

type AvatarResultProps = { url: string; subtitle: string | null | undefined };

/** The finished avatar, to keep or to wear. */
export function AvatarResult({ url, subtitle }: AvatarResultProps) {
  const { _ } = useLingui();
  const { width } = useWindowDimensions();
  const side = width - 48;
  const whenFocused = useNavigateWhenFocused();
  const saving = useWithFile(url, saveImageToAlbum);
  const printing = useWithFile(url, (uri) =>
    whenFocused(() => beginCreation({ intent: 'customize-product', source: { uri } })),
  );
  return (
    <View className="items-center gap-5">
      <Appearing style={{ width: side, height: side }}>
        <Image
          accessibilityLabel={subtitle || _('9LhN6-' /* Personality Avatar */)}
          className="size-full rounded-card"
          imageDelivery="detail"
          source={url}
        />
      </Appearing>
      {subtitle ? (
        <Typography align="center" color="muted" type="body-sm">
          {subtitle}
        </Typography>
      ) : null}
      <View className="w-full flex-row gap-3">
        <Button
          className="flex-1 px-2"
          disabled={saving.isBusy}
          onPress={saving.run}
          pending={saving.isBusy}
          variant="secondary"
        >
          <Icon as={DownloadSimpleIcon} size={18} />
          <Button.Label>{_('JU8Nhl' /* Save image */)}</Button.Label>
        </Button>
        <Button
          disabled={printing.isBusy}
          onPress={printing.run}
          pending={printing.isBusy}
          style={{ flex: 1.2 }}
          variant="primary"
        >
          <Icon as={TShirtIcon} size={18} />
          <Button.Label>{_('mQYQuq' /* Print it */)}</Button.Label>
        </Button>
      </View>
    </View>
  );
}

/** Fetches the picture onto the device, and does something with its file. */
function useWithFile(url: string, act: (uri: string) => unknown) {
  const { _ } = useLingui();
  const [run, isBusy] = useBusyRun(async () => {
    try {
      await act(await downloadToCache(url));
    } catch {
      showError(_('wjJUW4' /* The avatar couldn't be downloaded. Please try again. */));
    }
  });
  return { isBusy, run };
}
