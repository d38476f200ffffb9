import { useLingui } from '@lingui/react';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { useActiveTheme } from '@/components/ui/screen-theme';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { SITE_ORIGIN } from '@/lib/config';
import { exitApp } from '@/platform/exit-app';

import type { Release } from './check-update';
import { isBusy } from './download-store';
import { canJumpToUpdate, openUpdateTarget } from './install';
import { AndroidUpdateArea, useAndroidInAppUpdate } from './update-area';

/** Of the window's height. What does not fit scrolls, and the buttons stay in sight. */
const SHEET_SHARE = 0.8;

type SheetProps = { visible: boolean; latest: Release | null };

/** Holds the app until the new version is installed: whoever closes the sheet leaves the app. */
export function ForceUpdateSheet({ visible, latest }: SheetProps) {
  const shown = useLastRelease(latest);
  return shown && <ForceUpdate visible={visible} latest={shown} />;
}

function ForceUpdate({ visible, latest }: { visible: boolean; latest: Release }) {
  const { _ } = useLingui();
  const update = useAndroidInAppUpdate(latest);
  const isWorking = isBusy(update.phase);
  return (
    <ReleaseSheet
      visible={visible}
      latest={latest}
      subtitle={_('YRO01J' /* This version is no longer supported … */)}
      draggable={!isWorking}
      // A stray touch must not end a download; for that there is the button.
      onClose={isWorking ? () => {} : exitApp}
    >
      {canJumpToUpdate(latest) ? (
        <AndroidUpdateArea {...update} />
      ) : (
        <>
          <Typography className="text-base">
            {_('1Tbtp4' /* Please download the latest version from our website */)}
          </Typography>
          <Button
            className="rounded-full"
            onPress={() => void openUpdateTarget({ ...latest, apkUrl: SITE_ORIGIN })}
          >
            {new URL(SITE_ORIGIN).host}
          </Button>
        </>
      )}
      <Button variant="ghost" onPress={exitApp}>
        {_('XzBbTm' /* Exit app */)}
      </Button>
    </ReleaseSheet>
  );
}

/** Offers the new version, which the user may put off. */
export function SoftUpdateSheet({
  onClose,
  visible,
  latest,
}: SheetProps & { onClose: () => void }) {
  const shown = useLastRelease(latest);
  return shown && <SoftUpdate visible={visible} latest={shown} onClose={onClose} />;
}

type SoftUpdateProps = { visible: boolean; latest: Release; onClose: () => void };

function SoftUpdate({ visible, latest, onClose }: SoftUpdateProps) {
  const { _ } = useLingui();
  const update = useAndroidInAppUpdate(latest);
  const { phase } = update;
  const wasStartedHere = useRef(false);
  const tellOfEnd = useEffectEvent(() => {
    if (phase === 'ready' && wasStartedHere.current) {
      showToast(_('UoQS8y' /* Download finished. Ready to install. */));
    }
    if (phase === 'ready' || phase === 'idle') wasStartedHere.current = false;
  });
  useEffect(() => tellOfEnd(), [phase]);
  const onPrimary = () => {
    wasStartedHere.current = true;
    update.onPrimary();
  };
  return (
    <ReleaseSheet visible={visible} latest={latest} onClose={onClose}>
      {canJumpToUpdate(latest) && <AndroidUpdateArea {...update} onPrimary={onPrimary} />}
      {phase === 'idle' && (
        <Button variant="ghost" onPress={onClose}>
          {_('DHA6ku' /* Not now */)}
        </Button>
      )}
    </ReleaseSheet>
  );
}

type ReleaseSheetProps = {
  visible: boolean;
  latest: Release;
  subtitle?: string;
  draggable?: boolean;
  onClose: () => void;
  children: ReactNode;
};

function ReleaseSheet({ latest, subtitle, children, ...sheet }: ReleaseSheetProps) {
  const { _ } = useLingui();
  const theme = useActiveTheme();
  const { height } = useSafeAreaFrame();
  const title = _('ugR9rb' /* Version {0} is here */, { 0: latest.versionName });
  return (
    <BottomSheet
      theme={theme}
      accessibilityLabel={title}
      maxContentHeight={height * SHEET_SHARE}
      {...sheet}
    >
      <View className="shrink gap-4 px-panel-inset pt-2 pb-4">
        <BottomSheetScrollView className="shrink grow-0">
          <Typography className="text-xl font-bold">{title}</Typography>
          {subtitle && (
            <Typography className="mt-1 text-sm text-muted-foreground">{subtitle}</Typography>
          )}
          {latest.releaseNotes !== '' && (
            <Typography className="mt-4 text-sm-prose">{latest.releaseNotes}</Typography>
          )}
        </BottomSheetScrollView>
        <View className="gap-2">{children}</View>
      </View>
    </BottomSheet>
  );
}

/** While a sheet closes, there is no release any more, but it still shows the last one. */
function useLastRelease(latest: Release | null): Release | null {
  const [last, setLast] = useState(latest);
  if (latest && latest !== last) setLast(latest);
  return latest ?? last;
}
