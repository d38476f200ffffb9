import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { type ImageSourcePropType, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Image } from '@/components/ui/image';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { getGalleryTaskRequestFailure } from '@/features/gallery/tasks/task-failures';
import { useGalleryGenerationCreditQuote } from '@/features/gallery/tasks/queries';
import { getLogger } from '@/lib/logger';
import { useSubmissionLatch } from '@/lib/submission-latch';
import { useIsMounted } from '@/lib/use-is-mounted';
import { useNewest } from '@/lib/use-newest';

import { QuotedGenerateButton } from './quoted-generate-button';
import { getGalleryGenerationRemainingUses } from './template-editor-model';

type TaskRequestFailure = ReturnType<typeof getGalleryTaskRequestFailure>;

export type ImageStyleConfirmationOutcome =
  | { status: 'created' }
  | { status: 'cancelled' }
  | { status: 'failed'; failure: TaskRequestFailure };

/** Requests are told apart by the object: a second confirmation needs a new one. */
export type ImageStyleConfirmationRequest = {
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
  const { _ } = useLingui();
  // The last request is still rendered while the sheet closes. Each new one gets fresh state.
  const [shown, setShown] = useState({ request, number: 0 });
  if (request && request !== shown.request) setShown({ request, number: shown.number + 1 });
  const newestRequest = useNewest(request);
  const isMounted = useIsMounted();
  return (
    <BottomSheet
      accessibilityLabel={_('TpJCUa' /* Apply style */)}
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
          isCurrent={() => isMounted() && newestRequest() === shown.request}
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
  const quote = useGalleryGenerationCreditQuote({ scene: 'TEMPLATE', templateId: preset.id });
  const latch = useSubmissionLatch('confirmation');

  const present = ({ message, recovery }: TaskRequestFailure) => {
    if (!isCurrent()) return;
    showError(_(message));
    if (recovery === 'refresh-credits') void quote.refetch();
    if (recovery === 'leave-template') onClose();
  };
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

  const apply = _('TpJCUa' /* Apply style */);
  const spokenLabel = () => {
    if (!quote.data) return apply;
    const remainingUses = getGalleryGenerationRemainingUses(quote.data);
    return remainingUses === null
      ? _('-8Rme3' /* Apply style, no use deducted */)
      : _('VcZIU0' /* Apply style, {remainingUses} uses left */, { remainingUses });
  };
  return (
    <View className="shrink" testID="artwork-style-confirmation">
      <BottomSheetScrollView testID="artwork-style-confirmation-scroll">
        <View className="gap-5 px-panel-inset pt-1 pb-4">
          <View className="gap-1">
            <Typography className="text-lg" role="heading" weight="bold">
              {apply}
            </Typography>
            <Typography color="muted" type="body-sm">
              {_('MZq8jX' /* Your image is redrawn in this style. … */)}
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
          <QuotedGenerateButton
            busy={latch.busy}
            label={apply}
            loadingTestID="artwork-style-quote-loading"
            onPress={() => void confirm()}
            quote={quote}
            spokenLabel={spokenLabel()}
            testID="artwork-style-confirm"
          />
        </View>
      </BottomSheetScrollView>
    </View>
  );
}
