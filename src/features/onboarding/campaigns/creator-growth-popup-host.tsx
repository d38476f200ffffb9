import { usePathname } from 'expo-router';
import { useIsFocused } from 'expo-router/react-navigation';
import { useEffect, useRef, useState } from 'react';

import { useHasOpenOverlay } from '@/components/ui/open-overlays';
import { showError } from '@/components/ui/toast';
import { useSession, useWorkOwnerId } from '@/data/session';
import { beginCreation } from '@/features/creation/begin-creation';
import { useCreationPresentationActive } from '@/features/creation/creation-session-store';
import { isApiErrorCode } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { useNativeForceUpdateActive } from '@/lib/native-force-update';
import { useBusyRun } from '@/lib/one-run';
import { pause } from '@/lib/pause';
import { usePrivacyConsent } from '@/lib/privacy-consent';
import { queryClient } from '@/lib/query-client';
import { resultWithin } from '@/lib/time-limit';
import { useNewest } from '@/lib/use-newest';
import { openLink } from '@/navigation/open-link';

import { CampaignPopup } from './campaign-popup';
import { setCreatorGrowthPopupActive } from './growth-popup-flag';
import { useAcknowledgeCreatorGrowthPopup } from './mutations';
import {
  type CreatorGrowthPopupAction,
  type CreatorGrowthPopupDestination,
  getCreatorGrowthPopupDestination,
  getCreatorGrowthPopupEventForPath,
  isCreatorGrowthPopupPath,
  isCreatorGrowthQueryPath,
  isKnownCreatorGrowthPopupType,
} from './popup-rules';
import { creatorGrowthKeys, useCreatorGrowthState } from './queries';
import type { CreatorGrowthPopupEvent, CreatorGrowthState } from './schema';

/** The popup leaves, and after a moment the next one may come. */
const HIDE_MS = 160;
/** Nobody is kept behind a popup for longer, whatever the network does. */
const LONGEST_ANSWER_MS = 5000;

const logger = getLogger('CREATOR_GROWTH');

type Shown = { userId: string; event: CreatorGrowthPopupEvent; state: CreatorGrowthState };

/** Shows the campaign pop-ups that are due, one at a time, while nothing else has the screen. */
export function CreatorGrowthPopupHost({ suspended = false }: { suspended?: boolean }) {
  const { data: session, isPending } = useSession();
  const userId = session?.user.id ?? '';
  const ownerId = useWorkOwnerId();
  const pathname = usePathname();
  const isFocused = useIsFocused();
  const hasConsent = usePrivacyConsent();
  const isUpdateForced = useNativeForceUpdateActive();
  const isCreating = useCreationPresentationActive();
  const isFree = hasConsent && isFocused && !isUpdateForced && !isCreating && !suspended;
  const isEligible = isFree && !isPending && userId !== '' && isCreatorGrowthQueryPath(pathname);
  const { data: state, error, refetch } = useCreatorGrowthState(userId, isEligible);
  const { answer, isAnswering, isHiding, droppedIds } = useAnswers({
    userId,
    isEligible,
    pathname,
    readAgain: refetch,
  });

  const due =
    isEligible && state && !isAnswering
      ? getCreatorGrowthPopupEventForPath(
          state.pendingPopupEvents.filter(({ eventId }) => !droppedIds.includes(eventId)),
          pathname,
        )
      : null;
  const [shown, setShown] = useState<Shown | null>(null);
  // The server may end an event while it is being answered, and the upgrade ends its own invitation.
  // That one also says when the session has ended, so it stays until its user has read it.
  const isHeld =
    shown !== null &&
    shown.userId === ownerId &&
    isFree &&
    !isHiding &&
    isCreatorGrowthPopupPath(shown.event.type, pathname) &&
    !droppedIds.includes(shown.event.eventId) &&
    (isAnswering || shown.event.type === 'CREATOR_UPGRADE_INVITE');
  // None begins over an open sheet or dialog. The one that shows is an overlay itself, and stays.
  const isCovered = useHasOpenOverlay();
  const mayShow = !isCovered || due?.eventId === shown?.event.eventId;
  const event = isHeld ? shown.event : mayShow ? due : null;
  if (event?.eventId !== shown?.event.eventId) {
    setShown(event && state ? { userId, event, state } : null);
  }

  const isPopupActive = event !== null || isHiding;
  useEffect(() => {
    setCreatorGrowthPopupActive(isPopupActive);
    return () => setCreatorGrowthPopupActive(false);
  }, [isPopupActive]);

  useReports(error, isEligible ? state?.pendingPopupEvents : undefined);

  const shownState = state ?? shown?.state;
  if (!event || !shownState) return null;
  return (
    <CampaignPopup
      key={event.eventId}
      event={event}
      // Without a session, nobody takes an answer.
      onAction={(action) => (session ? answer(event, action) : setShown(null))}
      state={shownState}
    />
  );
}

type Answering = {
  userId: string;
  /** Whether a pop-up may show now. */
  isEligible: boolean;
  pathname: string;
  readAgain: () => unknown;
};

/** Sends one answer at a time, takes its pop-up away, and leads where the answer points. */
function useAnswers({ userId, isEligible, pathname, readAgain }: Answering) {
  const { mutateAsync: acknowledge } = useAcknowledgeCreatorGrowthPopup();
  const eligibleUserId = useNewest(isEligible ? userId : null);
  const [dropped, setDropped] = useState<{ userId: string; ids: string[] }>({ userId, ids: [] });
  if (dropped.userId !== userId) setDropped({ userId, ids: [] });
  const [isHiding, setHiding] = useState(false);
  const failedDismissals = useRef(new Set<string>());

  const [answer, isAnswering] = useBusyRun(
    async (event: CreatorGrowthPopupEvent, action: CreatorGrowthPopupAction) => {
      const { eventId, type } = event;
      const isDismissal = action === 'DISMISSED';
      // Whoever closes a pop-up twice gets rid of it, until the next start.
      const isGivenUp = isDismissal && failedDismissals.current.has(eventId);
      // A creator has nothing left to try again, whether or not the server heard of this answer.
      const hasUpgraded = type === 'CREATOR_UPGRADE_INVITE' && action === 'PRIMARY_CTA';
      const result = await resultWithin(
        isGivenUp ? 0 : LONGEST_ANSWER_MS,
        outcomeOf(acknowledge({ eventId, action }), userId, { eventId, action }),
      );
      if (result === 'failed' && isDismissal) failedDismissals.current.add(eventId);
      if (eligibleUserId() !== userId) return;
      if (result === 'failed' && !isGivenUp && !hasUpgraded) {
        showError(i18n._('jOW5WY' /* That didn't work. Please try again. */));
        return;
      }

      setHiding(true);
      if (result !== 'handled') {
        openDestination(getCreatorGrowthPopupDestination(type, event, action, pathname));
      }
      await pause(HIDE_MS);
      setHiding(false);
      // Also while what it led to covers the app: the server may hear of the answer much later.
      setDropped((now) => (now.userId === userId ? { userId, ids: [...now.ids, eventId] } : now));
      if (eligibleUserId() === userId) void readAgain();
    },
  );
  return { answer, isAnswering, isHiding, droppedIds: dropped.ids };
}

function openDestination(destination: CreatorGrowthPopupDestination | null): void {
  if (destination?.kind === 'creation-chooser') beginCreation({ intent: 'choose' });
  else if (destination) openLink(destination.href);
}

/** What became of an answer. When that is known, the state has been read again. */
async function outcomeOf(
  sending: Promise<unknown>,
  userId: string,
  answer: { eventId: string; action: CreatorGrowthPopupAction },
): Promise<'accepted' | 'handled' | 'failed'> {
  try {
    await sending;
    return 'accepted';
  } catch (error) {
    if (isApiErrorCode(error, 'POPUP_EVENT_ALREADY_HANDLED')) return 'handled';
    const state = queryClient.getQueryData<CreatorGrowthState>(creatorGrowthKeys.state(userId));
    const isOpen =
      state?.pendingPopupEvents.some(({ eventId }) => eventId === answer.eventId) ?? true;
    // Only the word of it was lost.
    if (!isOpen) return 'accepted';
    logger.error('Creator-growth popup acknowledgement failed in host', { ...answer, error });
    return 'failed';
  }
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
