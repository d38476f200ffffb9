import { useLingui } from '@lingui/react';
import { useIsFocused } from 'expo-router/react-navigation';
import { PaintBrushIcon } from 'phosphor-react-native/src/icons/PaintBrush';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { useEffect, useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { FadeInDown, FadeOutDown } from 'react-native-reanimated';

import { Icon } from '@/components/ui/icon';
import { useHasOpenOverlay } from '@/components/ui/open-overlays';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import { useViewerId } from '@/data/session';
import { useIsInFront } from '@/lib/app-in-front';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useActiveGuideKey } from './guides/guides';
import { recordProfileReminderSeen, useOnboardingState } from './onboarding-state';

const SHOW_AFTER_MS = 1200;
const HIDE_AFTER_MS = 120_000;

/** Asks each user once to complete the profile, at a quiet moment. */
export function ProfileReminderBanner() {
  const userId = useViewerId() ?? null;
  // Each user gets a banner of their own.
  return userId && <Reminder key={userId} userId={userId} />;
}

function Reminder({ userId }: { userId: string }) {
  const [phase, setPhase] = useState<'hidden' | 'visible' | 'done'>('hidden');
  const { data } = useOnboardingState();
  const isFocused = useIsFocused();
  const isInFront = useIsInFront();
  // Also a campaign pop-up. What shows below one of these would count as seen.
  const isCovered = useHasOpenOverlay();
  const isGuided = useActiveGuideKey() !== null;
  const isUnseen = data !== undefined && !data.profileReminderSeenAt;
  const isDue = phase === 'hidden' && isUnseen && isFocused && isInFront && !isCovered && !isGuided;
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => {
      setPhase('visible');
      recordProfileReminderSeen(userId);
    }, SHOW_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isDue, userId]);
  const isVisible = phase === 'visible';
  useEffect(() => {
    if (!isVisible) return;
    const timer = setTimeout(() => setPhase('done'), HIDE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [isVisible]);
  return isVisible && <Banner onClose={() => setPhase('done')} />;
}

function Banner({ onClose }: { onClose: () => void }) {
  const { _ } = useLingui();
  const { push } = useGuardedNavigation();
  return (
    <Animated.View
      className="absolute inset-x-2.5 bottom-3"
      entering={FadeInDown.duration(350)}
      exiting={FadeOutDown.duration(250)}
    >
      <Panel className="flex-row items-center gap-2 p-0 px-3 py-2.5">
        <View className="size-9 items-center justify-center rounded-full bg-primary/15">
          <Icon as={PaintBrushIcon} className="text-primary" size={17} />
        </View>
        <Typography className="flex-1" numberOfLines={2} type="body-xs" weight="semibold">
          {_('YKm9mw' /* Add an avatar and bio */)}
        </Typography>
        <Pressable
          className="active:opacity-60"
          hitSlop={8}
          onPress={() => {
            onClose();
            push('/settings/profile-edit');
          }}
          role="button"
          testID="profile-reminder-go"
        >
          <Typography className="text-primary underline" type="body-sm" weight="bold">
            {_('CIWvU8' /* Complete now */)}
          </Typography>
        </Pressable>
        <Pressable
          accessibilityLabel={_('GS2Ofk' /* Close */)}
          className="active:opacity-60"
          hitSlop={8}
          onPress={onClose}
          role="button"
          testID="profile-reminder-close"
        >
          <Icon as={XIcon} className="text-muted-foreground" size={14} />
        </Pressable>
      </Panel>
    </Animated.View>
  );
}
