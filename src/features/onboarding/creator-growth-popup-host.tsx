import { usePathname } from 'expo-router';
import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { useHasOpenOverlay } from '@/components/ui/open-overlays';
import { showError } from '@/components/ui/toast';
import { useSession } from '@/data/session';
import { beginCreation } from '@/features/creation/begin-creation';
import { useCreationPresentationActive } from '@/features/creation/creation-session-store';
import { isApiErrorCode } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { useNativeForceUpdateActive } from '@/lib/native-force-update';
import { usePrivacyConsent } from '@/lib/privacy-consent';
import { queryClient } from '@/lib/query-client';
import { resultWithin } from '@/lib/time-limit';
import { openLink } from '@/navigation/open-link';

import { CampaignPopup } from './campaigns/campaign-popup';
import {
  creatorGrowthKeys,
  type CreatorGrowthPopupEvent,
  type CreatorGrowthState,
  useAcknowledgeCreatorGrowthPopup,
  useCreatorGrowthState,
} from './creator-growth';
import { setCreatorGrowthPopupActive } from './growth-popup-flag';
import {
  type CreatorGrowthPopupAction,
  getCreatorGrowthPopupDestination,
  getCreatorGrowthPopupEventForPath,
  isCreatorGrowthPopupPath,
  isCreatorGrowthQueryPath,
  isKnownCreatorGrowthPopupType,
} from './popup-rules';

/** The popup leaves, and after a moment the next one may come. */
const HIDE_MS = 160;
/** Nobody is kept behind a popup for longer, whatever the network does. */
const LONGEST_ANSWER_MS = 5000;

const logger = getLogger('CREATOR_GROWTH');

type Answer = {
  step: 'answering';
  event: CreatorGrowthPopupEvent;
  action: CreatorGrowthPopupAction;
  userId: string;
  /** Where it was given: this decides where it leads. */
  pathname: string;
};
type Hiding = { step: 'hiding'; eventId: string; userId: string };

/** Shows the campaign pop-ups that are due, one at a time, while nothing else has the screen. */
export function CreatorGrowthPopupHost({ suspended = false }: { suspended?: boolean }) {
  const { data: session, isPending } = useSession();
  const userId = session?.user.id ?? '';
  const pathname = usePathname();
  const isFocused = useIsFocused();
  const hasConsent = usePrivacyConsent();
  const isUpdateForced = useNativeForceUpdateActive();
  const isCreating = useCreationPresentationActive();
  const isFree = hasConsent && isFocused && !isUpdateForced && !isCreating && !suspended;
  const isEligible = isFree && !isPending && userId !== '' && isCreatorGrowthQueryPath(pathname);
  const { data: state, error, refetch } = useCreatorGrowthState(userId, isEligible);
  const { mutateAsync: acknowledge } = useAcknowledgeCreatorGrowthPopup();

  // One step at a time: a second press in the same moment finds the first one here.
  const [phase, setPhase] = useState<Answer | Hiding | null>(null);
  const [dropped, setDropped] = useState<{ userId: string; ids: string[] }>({ userId, ids: [] });
  if (dropped.userId !== userId) setDropped({ userId, ids: [] });

  const isHiding = phase?.step === 'hiding';
  const due =
    isEligible && state && !isHiding
      ? getCreatorGrowthPopupEventForPath(
          state.pendingPopupEvents.filter(({ eventId }) => !dropped.ids.includes(eventId)),
          pathname,
        )
      : null;
  const [shown, setShown] = useState<{ userId: string; event: CreatorGrowthPopupEvent } | null>(
    null,
  );
  // The server may end an event while it is being answered, and the upgrade ends its own invitation.
  const isHeld =
    shown !== null &&
    shown.userId === userId &&
    isEligible &&
    !isHiding &&
    isCreatorGrowthPopupPath(shown.event.type, pathname) &&
    !dropped.ids.includes(shown.event.eventId) &&
    (phase !== null || shown.event.type === 'CREATOR_UPGRADE_INVITE');
  // None begins over an open sheet or dialog. The one that shows is an overlay itself, and stays.
  const isCovered = useHasOpenOverlay();
  const mayShow = !isCovered || due?.eventId === shown?.event.eventId;
  const event = isHeld ? shown.event : mayShow ? due : null;
  if (event?.eventId !== shown?.event.eventId) setShown(event && { userId, event });

  const isPopupActive = event !== null || isHiding;
  useEffect(() => {
    setCreatorGrowthPopupActive(isPopupActive);
    return () => setCreatorGrowthPopupActive(false);
  }, [isPopupActive]);

  useReports(error, isEligible ? state?.pendingPopupEvents : undefined);

  const isStillFor = useEffectEvent((user: string) => isEligible && user === userId);
  const send = useEffectEvent(acknowledge);
  const readAgain = useEffectEvent(() => void refetch());
  const failedDismissals = useRef(new Set<string>());
  useEffect(() => {
    if (phase?.step !== 'answering') return;
    const { event: answered, action, userId: user, pathname: from } = phase;
    const { eventId, type } = answered;
    const isDismissal = action === 'DISMISSED';
    // Whoever closes a pop-up twice gets rid of it, until the next start.
    const isGivenUp = isDismissal && failedDismissals.current.has(eventId);
    const sending = send({ eventId, action }).then(
      () => 'accepted' as const,
      (failure: unknown) => {
        if (isApiErrorCode(failure, 'POPUP_EVENT_ALREADY_HANDLED')) return 'handled' as const;
        // The state has been read again by now: only the answer was lost.
        if (isAnswered(user, eventId)) return 'accepted' as const;
        const details = { eventId, action, error: failure };
        logger.error('Creator-growth popup acknowledgement failed in host', details);
        return 'failed' as const;
      },
    );
    void resultWithin(isGivenUp ? 0 : LONGEST_ANSWER_MS, sending).then((result) => {
      if (result === 'failed' && isDismissal) failedDismissals.current.add(eventId);
      if ((result === 'failed' && !isGivenUp) || !isStillFor(user)) {
        setPhase(null);
        if (result === 'failed' && isStillFor(user)) {
          showError(i18n._('jOW5WY' /* That didn't work. Please try again. */));
        }
        return;
      }
      setPhase({ step: 'hiding', eventId, userId: user });
      if (result === 'handled') return;
      const destination = getCreatorGrowthPopupDestination(type, answered, action, from);
      if (destination?.kind === 'creation-chooser') beginCreation({ intent: 'choose' });
      else if (destination) openLink(destination.href);
    });
  }, [phase]);

  useEffect(() => {
    if (phase?.step !== 'hiding') return;
    const { eventId, userId: user } = phase;
    const timer = setTimeout(() => {
      setPhase(null);
      if (!isStillFor(user)) return;
      setDropped(({ ids }) => ({ userId: user, ids: [...ids, eventId] }));
      readAgain();
    }, HIDE_MS);
    return () => clearTimeout(timer);
  }, [phase]);

  if (!event || !state) return null;
  return (
    <CampaignPopup
      key={event.eventId}
      event={event}
      onAction={(action) =>
        setPhase((current) => current ?? { step: 'answering', event, action, userId, pathname })
      }
      state={state}
      submitting={phase?.step === 'answering'}
    />
  );
}

function isAnswered(userId: string, eventId: string): boolean {
  const state = queryClient.getQueryData<CreatorGrowthState>(creatorGrowthKeys.state(userId));
  return state?.pendingPopupEvents.some((event) => event.eventId === eventId) === false;
}

/** Tells once of each failed read, and of each event that this version of the app cannot show. */
function useReports(error: Error | null, events?: CreatorGrowthPopupEvent[]): void {
  useEffect(() => {
    if (error) logger.warn('Creator-growth state request failed', { error });
  }, [error]);
  const reported = useRef(new Set<string>());
  useEffect(() => {
    for (const { eventId, type } of events ?? []) {
      if (isKnownCreatorGrowthPopupType(type) || reported.current.has(eventId)) continue;
      reported.current.add(eventId);
      logger.warn('Ignoring unknown creator-growth popup event', { eventId, type });
    }
  }, [events]);
}
