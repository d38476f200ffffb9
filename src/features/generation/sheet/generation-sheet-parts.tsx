import { useLingui } from '@lingui/react';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import type { ReactNode } from 'react';
import { useWindowDimensions, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Textarea } from '@/components/ui/input';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import type { useGalleryGenerationCreditQuote } from '@/features/gallery/tasks/queries';
import type { GalleryTemplate } from '@/features/gallery/templates/schema';

import { useRemainingUses } from '../generate-button';
import { hasPrompt } from '../prompt-language';
import { QuotedGenerateButton } from '../quoted-generate-button';
import { LONGEST_PROMPT } from '../template-editor-model';
import { TemplatePromptToolbar } from '../template-prompt-toolbar';
import type { GenerationDraft } from './generation-draft';

/** Which template it is. */
export function Heading({ template }: { template: GalleryTemplate | undefined }) {
  const { _ } = useLingui();
  return (
    <>
      <View>
        <Typography className="text-lg" role="heading" weight="bold">
          {_('fjZIPI' /* Create from a template */)}
        </Typography>
        <Typography color="muted" type="body-sm">
          {_('SLC_Z-' /* Your image is already in. Change the rest as you like. */)}
        </Typography>
      </View>
      <View className="flex-row items-center gap-3">
        {template ? (
          <Image
            accessible={false}
            className="size-14 rounded-md"
            imageDelivery="thumbnail"
            recyclingKey={template.id}
            source={template.cover}
          />
        ) : (
          <Skeleton className="size-14" />
        )}
        <View className="flex-1 gap-0.5">
          {template ? (
            <Typography numberOfLines={2} weight="semibold">
              {template.title}
            </Typography>
          ) : (
            <Skeleton className="h-5 w-2/3" />
          )}
          <Typography color="muted" type="body-xs">
            {_('lNAFmg' /* Template in use */)}
          </Typography>
        </View>
      </View>
    </>
  );
}

type PromptPanelProps = {
  template: GalleryTemplate;
  draft: GenerationDraft;
  onReset: () => void;
  onToggleMode: () => void;
  onWrite: (text: string) => void;
  /** What stands here in quick mode. */
  children: ReactNode;
};

/** The prompt, as fields to fill in or as one text. */
export function PromptPanel({
  template,
  draft,
  onReset,
  onToggleMode,
  onWrite,
  children,
}: PromptPanelProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const isFree = draft.mode === 'free';
  const isForm = !hasPrompt(template);
  return (
    <>
      <View
        className="rounded-card-compact bg-muted-surface px-3 pb-3"
        testID="template-generation-prompt-panel"
      >
        <TemplatePromptToolbar
          hasPromptTemplate={!isForm}
          hidePromptEditor={isForm || template.hidePromptEditor === true}
          mode={draft.mode}
          onReset={onReset}
          onToggleMode={onToggleMode}
        />
        {isFree ? (
          <View testID="template-generation-free-prompt">
            <Textarea
              accessibilityLabel={_('6me6xN' /* Full prompt */)}
              heightMode="content"
              maxLength={LONGEST_PROMPT}
              onChangeText={onWrite}
              style={{ maxHeight: window.height * 0.27 }}
              textAlignVertical="top"
              value={draft.editor.promptOverride}
              variant="bare"
            />
          </View>
        ) : (
          <View testID="template-generation-prompt-content">{children}</View>
        )}
      </View>
      {(isFree || isForm) && (
        <View className="flex-row items-center gap-1.5">
          <Icon as={LockSimpleIcon} className="text-muted-foreground" size={14} />
          <Typography color="muted" type="body-xs">
            {_('E9GOPV' /* Subject image is locked */)}
          </Typography>
        </View>
      )}
    </>
  );
}

type SubmissionProps = {
  quote: ReturnType<typeof useGalleryGenerationCreditQuote>;
  busy: boolean;
  disabled: boolean;
  onPress: () => void;
};

/** What a generation takes, and its start. */
export function Submission({ quote, ...props }: SubmissionProps) {
  const { _ } = useLingui();
  const { action } = useRemainingUses(quote.data ?? { balance: 0, cost: 0 });
  return (
    <QuotedGenerateButton
      label={_('m8O6e4' /* Generate image */)}
      loadingTestID="template-generation-quote-skeleton"
      quote={quote}
      spokenLabel={quote.data ? action : _('5uTUkL' /* Generate */)}
      testID="template-generation-submit"
      {...props}
    />
  );
}
