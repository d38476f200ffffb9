import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { DownloadSimpleIcon } from 'phosphor-react-native/src/icons/DownloadSimple';
import { ScanIcon } from 'phosphor-react-native/src/icons/Scan';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useUniwind } from 'uniwind';

import { ariaState } from '@/components/ui/accessibility-state';
import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { ShareIcon } from '@/components/ui/share-icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useUsernameInfo, useUserProfile } from '@/features/people/own-profile';
import { useBusyRun } from '@/lib/one-run';
import { useGoBack } from '@/navigation/go-back';
import { ImageView } from '@/platform/image-view';

import { createPoster, HiddenPoster, PosterView } from '../poster/poster';
import { saveToPhotos } from '../save-to-photos';
import { reportShareFailure, shareImageToWechat, shareImageViaSystem } from '../share-actions';
import { ShareChannelsSheet } from '../share-channels';
import { prefetchShareImages } from '../share-images';
import { BackCard, FrontCard } from './shop-card-faces';
import { resolveShopQrCardCanvasGeometry } from './shop-card-motion';
import { consumeShopQrBackdropUri } from './shop-qr-backdrop';
import { TurningCard } from './turning-card';
import { getShopUrl } from './use-shop-share';

const BACKGROUNDS = {
  dark: { plain: '#0F0F0F', tint: 'rgba(12,12,12,0.65)' },
  light: { plain: '#F5F5F5', tint: 'rgba(255,255,255,0.8)' },
};

/** The user's own card, for others to scan, and to be saved and sent. */
export function ShopQrScreen() {
  const { _ } = useLingui();
  const { theme } = useUniwind();
  const insets = useSafeAreaInsets();
  const router = useRouter();
  const goBack = useGoBack();
  const { data: profile } = useUserProfile();
  const { data: handle } = useUsernameInfo();
  const [backdrop] = useState(consumeShopQrBackdropUri);
  const [containerWidth, setContainerWidth] = useState(0);
  const [isBack, setIsBack] = useState(false);
  const [isSharing, setIsSharing] = useState(false);
  const [posters] = useState(() => ({ front: createPoster(), back: createPoster() }));
  const { closeThen, onDismissed } = useAfterDismissAction(() => setIsSharing(false), isSharing);

  const avatar = profile?.image;
  useEffect(() => void prefetchShareImages([avatar], 'qr-avatar'), [avatar]);

  const { width, height } = resolveShopQrCardCanvasGeometry(containerWidth);
  const username = handle?.username;
  const card = {
    cardWidth: width,
    cardHeight: height,
    avatar,
    name: profile?.name || _('_6RpC6' /* User */),
    parveloId: handle?.displayUsername || username || '—',
    shopUrl: getShopUrl(username ?? ''),
  };
  const capture = async () => {
    // Whoever scans such a card would get nowhere, long after it was saved.
    if (!username || !profile) throw new Error('The profile has not loaded');
    return posters[isBack ? 'back' : 'front'].capture();
  };
  const [save, isSaving] = useBusyRun(() =>
    saveToPhotos(capture, { failure: 'Save shop QR failed' }),
  );
  const [send, isSending] = useBusyRun(async (to: (file: string) => Promise<void>) => {
    try {
      await to(await capture());
    } catch (error) {
      reportShareFailure('Capture shop QR card failed', error);
    }
  });

  const background = BACKGROUNDS[theme === 'dark' ? 'dark' : 'light'];
  return (
    <View className="flex-1" style={{ backgroundColor: background.plain }}>
      {backdrop !== null && (
        <ImageView blurRadius={22} source={backdrop} style={StyleSheet.absoluteFill} />
      )}
      <View style={[StyleSheet.absoluteFill, { backgroundColor: background.tint }]} />
      <Pressable
        accessibilityLabel={_('jddSE6' /* Close the card */)}
        className="ml-2 size-10 items-center justify-center active:opacity-pressed"
        hitSlop={4}
        onPress={goBack}
        role="button"
        style={{ marginTop: insets.top + 4 }}
      >
        <Icon as={XIcon} size={26} />
      </Pressable>
      <View
        className="flex-1 items-center justify-center"
        onLayout={({ nativeEvent }) => setContainerWidth(nativeEvent.layout.width)}
        testID="shop-qr-card-container"
      >
        {width > 0 && (
          <TurningCard
            back={<BackCard {...card} />}
            front={<FrontCard {...card} />}
            height={height}
            isBack={isBack}
            onTurn={setIsBack}
            width={width}
          />
        )}
      </View>
      <View
        className="flex-row justify-around px-6 pt-3"
        style={{ paddingBottom: insets.bottom + 32 }}
      >
        <ActionButton
          icon={ScanIcon}
          label={_('pAatOM' /* Scan */)}
          onPress={() => router.replace('/scan')}
        />
        <ActionButton
          icon={DownloadSimpleIcon}
          label={_('jBG25x' /* Save */)}
          onPress={() => void save()}
          pending={isSaving}
        />
        <ActionButton
          icon={ShareIcon}
          label={_('HyJh51' /* Share */)}
          onPress={() => setIsSharing(true)}
          pending={isSending}
        />
      </View>
      {width > 0 && (
        <HiddenPoster>
          <PosterView poster={posters.front} style={styles.sheet}>
            <FrontCard {...card} />
          </PosterView>
          <PosterView poster={posters.back} style={styles.sheet}>
            <BackCard {...card} />
          </PosterView>
        </HiddenPoster>
      )}
      <ShareChannelsSheet
        actions={{
          wechat: () => closeThen(() => send((file) => shareImageToWechat(file, 'session'))),
          moments: () => closeThen(() => send((file) => shareImageToWechat(file, 'timeline'))),
          system: () =>
            closeThen(() =>
              send((file) => shareImageViaSystem(file, _('c2RkpT' /* Share my card */))),
            ),
        }}
        onClose={() => setIsSharing(false)}
        onDismissed={onDismissed}
        visible={isSharing}
      />
    </View>
  );
}

type ActionButtonProps = {
  icon: IconGlyph;
  label: string;
  onPress: () => void;
  pending?: boolean;
};

const ActionButton = ({ icon, label, onPress, pending = false }: ActionButtonProps) => (
  <Pressable
    {...ariaState({ busy: pending, disabled: pending })}
    accessibilityLabel={label}
    disabled={pending}
    className="items-center gap-2 active:opacity-pressed"
    onPress={onPress}
    role="button"
  >
    <View className="size-14 items-center justify-center rounded-full bg-white">
      {pending ? <Spinner color="#475569" /> : <Icon as={icon} color="#475569" size={22} />}
    </View>
    <Typography className="text-xs text-muted-foreground">{label}</Typography>
  </Pressable>
);

// Behind the rounded corners, which would turn black in other apps.
const styles = StyleSheet.create({ sheet: { backgroundColor: '#FFFFFF' } });
