/*
 * Shows the bar of actions under a post or work: Remix for a template, Publish for one's own work
 * and Customize for a picture. `DetailActions` decides which of them apply and draws no bar if
 * none does. Remix is a component of its own, which opens the template through a hook and shows
 * that it is pending.
 */
import { useLingui } from '@lingui/react';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { View } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { beginCreation } from '@/features/creation/begin-creation';

import { DETAIL_STICKY_ACTION_MIN_BOTTOM_INSET } from './gallery-size';
import { useOpenTemplate } from './use-open-template';

export type DetailActionsProps = {
  kind: 'post' | 'work';
  /** What "Remix" and "Customize" start from. */
  imageUrl?: string;
  /**
   * Null and an empty string both count as no template, and Remix is then left out.
   */
  templateId?: string | null;
  sourceWorkId?: string;
  isOwnWork?: boolean;
  isTemplateAvailable?: () => Promise<boolean>;
  /**
   * Without it, even one's own work gets no Publish button.
   */
  onPublish?: () => void;
};

/** What a reader can make of a post or work, always in reach at the lower edge. */
export function DetailActions({
  kind,
  imageUrl,
  templateId,
  isOwnWork = false,
  onPublish,
  ...props
}: DetailActionsProps) {
  const { _ } = useLingui();
  // Publish needs `isOwnWork` and Remix needs its opposite, so the two never stand side by side
  // and the bar holds two buttons at most.
  const canPublish = kind === 'work' && isOwnWork && onPublish !== undefined;
  // Repeats the conditions of the three buttons below and has to change with them, or an empty bar
  // could appear. One's own work with a template, but with neither `imageUrl` nor `onPublish`,
  // ends here.
  if (!canPublish && !(templateId && !isOwnWork) && !imageUrl) return null;
  return (
    <BottomBar
      className="bg-background"
      leastInset={DETAIL_STICKY_ACTION_MIN_BOTTOM_INSET}
      testID={`${kind}-sticky-actions`}
    >
      <View
        className="mx-auto max-w-reading flex-1 flex-row gap-2"
        testID={`${kind}-sticky-actions-content`}
      >
        {templateId && !isOwnWork && (
          <GenerateSame {...props} imageUrl={imageUrl} templateId={templateId} />
        )}
        {canPublish && (
          <Button
            className={MAIN_ACTION}
            onPress={onPublish}
            testID="work-publish-action"
            variant={imageUrl ? 'secondary' : 'neutral'}
          >
            {_('YDMcHi' /* Publish */)}
          </Button>
        )}
        {imageUrl && (
          <Button
            className={MAIN_ACTION}
            onPress={() =>
              beginCreation({ intent: 'customize-product', source: { uri: imageUrl } })
            }
            testID={`${kind}-print-action`}
            variant="neutral"
          >
            {_('AT3vO9' /* Customize */)}
          </Button>
        )}
      </View>
    </BottomBar>
  );
}

/**
 * Next to Remix with its `flex-2`, a main action takes three fifths of the shared width; Publish
 * and Customize together get half each. The constant may stand below its use, because it is read
 * only at render.
 */
const MAIN_ACTION = 'h-12 flex-3 px-3';

/**
 * Here `templateId` is required, so the caller has to check for it first.
 */
type GenerateSameProps = { templateId: string } & Pick<
  DetailActionsProps,
  'imageUrl' | 'sourceWorkId' | 'isTemplateAvailable'
>;

/**
 * Being a separate component, it calls `useOpenTemplate` only where there is a template;
 * `DetailActions` could not call a hook under a condition.
 */
function GenerateSame({
  imageUrl,
  templateId,
  sourceWorkId,
  isTemplateAvailable,
}: GenerateSameProps) {
  const { _ } = useLingui();
  const [generateSame, isOpening] = useOpenTemplate({
    templateId,
    workId: sourceWorkId,
    imageUrl,
    isAvailable: isTemplateAvailable,
  });
  return (
    <Button
      className="h-12 flex-2 px-3"
      onPress={generateSame}
      pending={isOpening}
      testID="generate-same-action"
      variant="secondary"
    >
      <Icon as={SparkleIcon} />
      <ButtonLabel>{_('KSgnzI' /* Remix */)}</ButtonLabel>
    </Button>
  );
}
