import { useIsFocused, useNavigation, useScrollToTop } from 'expo-router/react-navigation';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';

import { BetaInvitationPopup } from '@/features/onboarding/beta/beta-invitation-popup';
import { ProfileReminderBanner } from '@/features/onboarding/profile-reminder-banner';
import { useIsInFront } from '@/lib/app-in-front';
import { BETA_INVITATION_MODAL_PARAM } from '@/navigation/app-links';
import { markNavigationSettled } from '@/navigation/guarded-navigation';
import { useClearRouteParam, useRouteParams } from '@/navigation/route-params';

import { useBannerItems } from '@/features/app-items/queries';
import { BannerCarousel } from './banner-carousel';
import { GalleryHomeFeed, type HomeFeedRef } from './gallery-home-feed';
import { ActionButtonsRow } from './tool-cards';

export function HomeScreen() {
  const list = useRef<HomeFeedRef>(null);
  useScrollToTop(list);
  useNavigationProbe();
  const invitation = useBetaInvitation();
  return (
    <View className="flex-1 bg-background">
      <GalleryHomeFeed
        ref={list}
        listHeader={
          <>
            <View className="-mx-3" testID="home-banner-bleed">
              <Banner />
            </View>
            <View className="my-3" testID="home-action-buttons-slot">
              <ActionButtonsRow />
            </View>
          </>
        }
      />
      <ProfileReminderBanner />
      {invitation.state !== 'unasked' && (
        <BetaInvitationPopup onClose={invitation.close} visible={invitation.state === 'open'} />
      )}
    </View>
  );
}

/** A component of its own, so that a change of focus renders only the banner again. */
function Banner() {
  const { items, isReady } = useBannerItems();
  const isFocused = useIsFocused();
  // The system stops the films of an app in the background, and does not go on with them.
  const isInFront = useIsInFront();
  return <BannerCarousel isActive={isFocused && isInFront} isReady={isReady} items={items} />;
}

/** A link from anywhere in the app opens the invitation here, once. */
function useBetaInvitation() {
  const { modal } = useRouteParams();
  const isFocused = useIsFocused();
  const clearParam = useClearRouteParam();
  const [state, setState] = useState<'unasked' | 'open' | 'closed'>('unasked');
  const isDue = isFocused && modal === BETA_INVITATION_MODAL_PARAM;
  if (isDue && state !== 'open') setState('open');
  useEffect(() => {
    if (isDue) clearParam('modal');
  }, [isDue, clearParam]);
  return { state, close: () => setState('closed') };
}

type TransitionEvents = { addListener: (event: string, listener: () => void) => () => void };

/** Ends the time measurement that guarded navigation began. */
function useNavigationProbe() {
  // Only routes of the stack around the tabs hear of a finished transition.
  const stack = useNavigation().getParent() as TransitionEvents | undefined;
  useEffect(() => stack?.addListener('transitionEnd', () => void markNavigationSettled()), [stack]);
}
