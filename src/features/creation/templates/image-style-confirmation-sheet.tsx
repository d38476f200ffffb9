/*
 * Asks the user to confirm a style preset before a picture is generated in it, and shows what that
 * takes from the remaining uses. A request opens the sheet and null closes it, while the last
 * request is kept so that its content stays drawn on the way down. Inside, a credit quote for the
 * preset decides whether the button can be pressed, and a latch lets one confirmation run at a
 * time. The outcome of `onConfirm` closes the sheet, shows a toast or just frees the button;
 * toasts and closing are skipped once the request is no longer the open one.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { useLayoutEffect, useRef, useState } from 'react';
import { type ImageSourcePropType, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Skeleton } from '@/components/ui/skeleton';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';
import { useGalleryGenerationCreditQuote } from '@/features/gallery/template-queries';
import { getLogger } from '@/lib/logger';
import { useSubmissionLatch } from '@/lib/submission-latch';

import { GenerateButton, GenerateNote, useRemainingUses } from './generate-button';
import { getGalleryGenerationRemainingUses } from './template-editor-model';

type TaskRequestFailure = ReturnType<typeof getGalleryTaskRequestFailure>;

/**
 * `created` closes the sheet, `cancelled` frees the button without a message, and `failed` shows
 * its message and may refetch the quote or close the sheet.
 */
export type ImageStyleConfirmationOutcome =
  | { status: 'created' }
  | { status: 'cancelled' }
  | { status: 'failed'; failure: TaskRequestFailure };

/** Requests are told apart by the object: a second confirmation needs a new one. */
export type ImageStyleConfirmationRequest = {
  /**
   * `id` doubles as the template id for the credit quote and as the recycling key of the
   * thumbnail.
   */
  preset: { id: string; name: string; thumbnail: { uri: string } & ImageSourcePropType };
  /** Starts the generation. Runs once at most for each request that succeeds. */
  onConfirm: () => Promise<ImageStyleConfirmationOutcome>;
};

type ImageStyleConfirmationSheetProps = {
  request: ImageStyleConfirmationRequest | null;
  /** Must set the request to null. */
  onClose: () => void;
};

const logger = getLogger('EDITOR');

/** Names the style, and says what a picture in it takes, before one is made. */
export function ImageStyleConfirmationSheet({
  request,
  onClose,
}: ImageStyleConfirmationSheetProps) {
  // Still drawn while the sheet goes down. Each request begins anew.
  const [shown, setShown] = useState({ request, number: 0 });
  // Setting state while rendering makes React render again before it draws the children, so an old
  // request is not painted for a new one. The number is the key of `Confirmation`: with request A
  // at 1, a request B that comes while A is still going down gets 2, and starts with a fresh
  // latch. A null request leaves `shown` alone.
  if (request && request !== shown.request) setShown({ request, number: shown.number + 1 });
  const current = useRef(request);
  // The ref tells callbacks from older renders which request is open now. A layout effect sets it
  // as part of the commit, and the cleanup empties it on unmount, so work that ends later finds
  // null and does nothing on the screen.
  useLayoutEffect(() => {
    current.current = request;
    return () => {
      current.current = null;
    };
  }, [request]);
  return (
    <BottomSheet
      backdrop="blur"
      handle
      onClose={onClose}
      onDismissed={() => setShown(({ number }) => ({ request: null, number }))}
      theme="light"
      visible={request !== null}
    >
      {shown.request && (
        <Confirmation
          key={shown.number}
          isCurrent={() => current.current !== null && current.current === shown.request}
          onClose={onClose}
          request={shown.request}
        />
      )}
    </BottomSheet>
  );
}

type ConfirmationProps = {
  request: ImageStyleConfirmationRequest;
  /** Whether the user still looks at this request. */
  isCurrent: () => boolean;
  onClose: () => void;
};

function Confirmation({ request, isCurrent, onClose }: ConfirmationProps) {
  const { _ } = useLingui();
  const { preset, onConfirm } = request;
  // Priced by preset, so the quote is the one for this style and not a general balance.
  const quote = useGalleryGenerationCreditQuote({ scene: 'TEMPLATE', templateId: preset.id });
  const latch = useSubmissionLatch('confirmation');

  // Returns early for a request that was closed or replaced, so a late failure neither puts a
  // toast over another screen nor closes a newer sheet. `refresh-credits` loads the quote again
  // and leaves the sheet open; `leave-template` closes it.
  const present = ({ message, recovery }: TaskRequestFailure) => {
    if (!isCurrent()) return;
    showToast({ text: _(message), preset: 'error' });
    if (recovery === 'refresh-credits') void quote.refetch();
    if (recovery === 'leave-template') onClose();
  };
  // Checks the request before it takes the latch, so a stale tap never holds it. Success keeps the
  // latch and returns, which leaves the button blocked while the sheet goes down; failure,
  // cancellation and a thrown error all reach the release at the end, so the user can try again.
  const confirm = async () => {
    if (!isCurrent() || !latch.begin()) return;
    try {
      const outcome = await onConfirm();
      if (outcome.status === 'created') {
        latch.retain();
        if (isCurrent()) onClose();
        return;
      }
      if (outcome.status === 'failed') present(outcome.failure);
    } catch (error) {
      logger.warn('Failed to confirm image style', { templateId: preset.id, error });
      present(getGalleryTaskRequestFailure('create', error));
    }
    latch.release();
  };

  // Only a loaded quote that says no counts as unaffordable. Without a quote this is true, which
  // keeps the warning hidden during loading; the button is still disabled then, because it asks
  // for a quote with `canAfford` set.
  const canAfford = quote.data?.canAfford !== false;
  return (
    <View className="shrink" testID="artwork-style-confirmation">
      <BottomSheetScrollView testID="artwork-style-confirmation-scroll">
        <View className="gap-5 px-panel-inset pt-1 pb-4">
          <View className="gap-1">
            <Typography className="text-lg" role="heading" weight="bold">
              {_('TpJCUa' /* Apply style */)}
            </Typography>
            <Typography color="muted" type="body-sm">
              {_('MZq8jX' /* A new picture is made in this style. Yours stays as it is. */)}
            </Typography>
          </View>
          <View className="flex-row items-center gap-4">
            <Image
              accessible={false}
              containerClassName="h-28 w-21 rounded-card-tight"
              imageDelivery="thumbnail"
              recyclingKey={preset.id}
              source={preset.thumbnail}
            />
            <View className="flex-1 gap-1">
              <Typography numberOfLines={2} weight="bold">
                {preset.name}
              </Typography>
              <Typography color="muted" type="body-sm">
                {_('lCx_ki' /* Style reference */)}
              </Typography>
            </View>
          </View>
          {quote.isError && !quote.data && (
            <Button
              accessibilityLabel={_('8X9gc4' /* Couldn't load available uses. Retry. */)}
              className="self-start"
              onPress={() => void quote.refetch()}
              size="sm"
              variant="secondary"
            >
              <Icon as={ArrowClockwiseIcon} size={16} />
              <Button.Label>{_('uOYTNW' /* Check uses again */)}</Button.Label>
            </Button>
          )}
          <View className="gap-2">
            {!canAfford && (
              <Typography align="center" className="text-sm text-on-danger-soft">
                {_('XofeYk' /* You have no uses left for this */)}
              </Typography>
            )}
            <ConfirmButton
              busy={latch.busy}
              onPress={() => void confirm()}
              quote={quote.data}
              quotePending={quote.isFetching}
            />
          </View>
        </View>
      </BottomSheetScrollView>
    </View>
  );
}

type ConfirmButtonProps = {
  quote: ReturnType<typeof useGalleryGenerationCreditQuote>['data'];
  quotePending: boolean;
  busy: boolean;
  onPress: () => void;
};

function ConfirmButton({ quote, quotePending, busy, onPress }: ConfirmButtonProps) {
  const { _ } = useLingui();
  const apply = _('TpJCUa' /* Apply style */);
  // Hooks must run on every render, so zeros stand in until there is a quote. The note made from
  // them is not shown, since `usage` draws it only when `quote` exists.
  const { note } = useRemainingUses(quote ?? { balance: 0, cost: 0 });

  // Read out in place of the visible label, which stays the same. The order matters: busy wins
  // over the quote, and a missing quote is ruled out before its fields are read. With 3 remaining
  // uses it says that 3 are left; null means that no use is deducted.
  const label = () => {
    if (busy) return _('qfXFWt' /* The generation is being created */);
    if (!quote) return apply;
    if (!quote.canAfford) return _('XofeYk' /* You have no uses left for this */);
    const remainingUses = getGalleryGenerationRemainingUses(quote);
    return remainingUses === null
      ? _('-8Rme3' /* Apply style, no use deducted */)
      : _('VcZIU0' /* Apply style, {remainingUses} uses left */, { remainingUses });
  };
  // A known quote keeps its note even while it is fetched again. Without one, the skeleton shows
  // during a fetch, and nothing shows after a failure, when the retry button above takes over.
  const usage = () => {
    if (quote) return <GenerateNote testID="artwork-style-confirm-usage">{note}</GenerateNote>;
    if (!quotePending) return null;
    return <Skeleton className="mt-1 h-2 w-16 rounded-full" testID="artwork-style-quote-loading" />;
  };
  return (
    <View testID="artwork-style-confirm">
      <GenerateButton
        accessibilityLabel={label()}
        busy={busy}
        className="w-full"
        contentTestID="artwork-style-confirm-content"
        disabled={!quote?.canAfford}
        label={apply}
        note={usage()}
        onPress={onPress}
      />
    </View>
  );
}
