import { useLingui } from '@lingui/react';
import { CaretUpDownIcon } from 'phosphor-react-native/src/icons/CaretUpDown';
import { CloudArrowUpIcon } from 'phosphor-react-native/src/icons/CloudArrowUp';
import { ImageSquareIcon } from 'phosphor-react-native/src/icons/ImageSquare';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import { memo, type ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Spinner } from '@/components/ui/spinner';
import { MINIMUM_TOUCH_TARGET, TYPOGRAPHY_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { GalleryTemplate, TemplateInput } from '@/features/gallery/templates/schema';
import { useInLanguage } from '@/lib/i18n/use-in-language';

import { getInputDisplayValue, getInputPreviewAssetId, inputSupportsImage } from './input-values';
import {
  buildTemplateEditorTokens,
  ownValue,
  type TemplateInputValue,
  type TemplateInputValues,
  type TemplatePromptTerm,
} from './prompt-language';
import { cutPromptText, firstMarks } from './prompt-pieces';

type InlinePromptEditorProps = {
  template: GalleryTemplate;
  values: TemplateInputValues;
  activeInputId: string | null;
  onSelectInput: (inputId: string) => void;
  /** What is wrong, by input id. */
  errors?: Record<string, string>;
  /** Where the chosen pictures are, by asset id. */
  assetUrls?: Record<string, string>;
  uploadingInputIds?: readonly string[];
  lockedInputIds?: readonly string[];
};

/** The prompt as running text, in which each input is a field that opens when it is pressed. */
export function InlinePromptEditor({
  template,
  values,
  activeInputId,
  onSelectInput,
  errors = {},
  assetUrls = {},
  uploadingInputIds = [],
  lockedInputIds = [],
}: InlinePromptEditorProps) {
  const tokens = buildTemplateEditorTokens(template);
  const messages = new Set(
    tokens.flatMap((token) =>
      token.kind === 'input' ? (ownValue(errors, token.inputId) ?? []) : [],
    ),
  );
  return (
    <View className="gap-2">
      <View className="flex-row flex-wrap items-center gap-y-1.5">
        {tokens.map((token, index) => {
          if (token.kind === 'text') {
            const marks = index > 0 ? firstMarks(token.text) : '';
            return <PromptText key={index} text={token.text.slice(marks.length)} />;
          }
          const next = tokens[index + 1];
          const following = next?.kind === 'text' ? next.text : '';
          if (token.kind === 'automatic')
            return (
              <Placeholder key={index} following={following}>
                <AutomaticMarker />
              </Placeholder>
            );
          const input = template.inputs.find(({ id }) => id === token.inputId);
          if (!input) return null;
          const value = ownValue(values, input.id);
          return (
            <Placeholder key={index} following={following}>
              <PromptField
                input={input}
                isLocked={lockedInputIds.includes(input.id)}
                isSelected={activeInputId === input.id}
                isUploading={uploadingInputIds.includes(input.id)}
                onPress={() => onSelectInput(input.id)}
                previewUrl={ownValue(assetUrls, getInputPreviewAssetId(input, value) ?? '')}
                terms={token.terms}
                value={value}
              />
            </Placeholder>
          );
        })}
      </View>
      {[...messages].map((message) => (
        <Typography key={message} className="text-xs text-on-danger-soft">
          {message}
        </Typography>
      ))}
    </View>
  );
}

const LINE_HEIGHT = TYPOGRAPHY_TOKENS['base-prose'].lineHeight;

/**
 * Each piece is an element of the row, so that the text flows around the fields. A space at its
 * start belongs to the field before, since it would indent a row that begins here. Memoised,
 * because a long prompt has thousands of pieces, and each pressed key renders them again. The
 * first piece is read out for all of them.
 */
const PromptText = memo(function PromptText({ text }: { text: string }) {
  const pieces = cutPromptText(text.replace(/^[^\S\n]+/, ''));
  const first = pieces.findIndex((piece) => !piece.includes('\n'));
  return pieces.map((piece, index) => {
    const breaks = piece.split('\n').length - 1;
    return breaks > 0 ? (
      <View key={index} className="w-full" style={{ height: (breaks - 1) * LINE_HEIGHT }} />
    ) : (
      <Typography
        key={index}
        accessibilityLabel={index === first ? text.trim() : undefined}
        aria-hidden={index !== first}
        className="max-w-full text-xl text-muted-foreground"
      >
        {piece}
      </Typography>
    );
  });
});

/** Keeps the marks after it, since no row should begin with them, and the space behind those. */
function Placeholder({ following, children }: { following: string; children: ReactNode }) {
  const marks = firstMarks(following);
  const isSpaced = /^[^\S\n]/.test(following.slice(marks.length));
  return (
    <View className={cn('max-w-full flex-row items-center', isSpaced && 'mr-1')}>
      {children}
      {marks !== '' && (
        <Typography aria-hidden className="text-xl text-muted-foreground">
          {marks}
        </Typography>
      )}
    </View>
  );
}

function AutomaticMarker() {
  const { _ } = useLingui();
  const text = _('KI2Pfg' /* Automatic */);
  return (
    <Typography accessibilityLabel={text} className="shrink text-xl text-muted-foreground italic">
      {text}
    </Typography>
  );
}

/** A field is as high as its line, and is pressed as easily as any button. */
const HIT_SLOP = (MINIMUM_TOUCH_TARGET - LINE_HEIGHT) / 2;

type PromptFieldProps = {
  input: TemplateInput;
  value: TemplateInputValue | undefined;
  terms: TemplatePromptTerm[];
  previewUrl?: string;
  isSelected: boolean;
  isLocked: boolean;
  isUploading: boolean;
  onPress: () => void;
};

function PromptField(props: PromptFieldProps) {
  const { input, value, terms, previewUrl, isSelected, isLocked, isUploading, onPress } = props;
  const { id, label, required } = input;
  const { _ } = useLingui();
  const text = useInLanguage(() => getInputDisplayValue(input, value, terms));
  const takesPictures = inputSupportsImage(input);
  const hint = isLocked
    ? _('E9GOPV' /* Subject image is locked */)
    : takesPictures
      ? _('cl-rd8' /* Tap to choose an image */)
      : _('9V8kjR' /* Tap to edit */);
  return (
    <Pressable
      {...ariaState({ selected: isSelected, disabled: isLocked })}
      accessibilityHint={hint}
      accessibilityLabel={`${label}：${text}`}
      className="mx-0.5 min-h-7 shrink flex-row items-center gap-1 px-2 active:opacity-pressed"
      disabled={isLocked}
      hitSlop={HIT_SLOP}
      onPress={onPress}
      role="button"
    >
      <HighlightFieldSurface
        isSelected={isSelected}
        takesPictures={takesPictures}
        testID={`prompt-input-surface-${id}`}
      />
      {isUploading ? null : previewUrl ? (
        <Image
          accessibilityLabel={_('uw0OVm' /* Image of {0} */, { 0: label })}
          className="size-5 rounded-media"
          imageDelivery="icon"
          recyclingKey={`prompt-input-${getInputPreviewAssetId(input, value)}`}
          source={previewUrl}
        />
      ) : takesPictures ? (
        <Icon
          as={ImageSquareIcon}
          className="text-muted-foreground"
          size={18}
          testID={`prompt-input-media-cue-${id}`}
        />
      ) : null}
      <Typography
        className={cn('shrink text-xl', isSelected ? 'text-content-brand' : 'text-foreground')}
        numberOfLines={1}
        weight="bold"
      >
        {required ? `${text} *` : text}
      </Typography>
      {isUploading ? (
        <Spinner
          accessibilityLabel={_('6tOKGN' /* Uploading {0} images */, { 0: label })}
          size="sm"
          testID={`prompt-input-upload-spinner-${id}`}
        />
      ) : isLocked ? (
        <Icon as={LockSimpleIcon} className="text-muted-foreground" size={16} />
      ) : (
        <Icon
          as={takesPictures ? CloudArrowUpIcon : CaretUpDownIcon}
          className="text-content-brand"
          size={16}
          testID={`prompt-input-affordance-${id}`}
        />
      )}
    </Pressable>
  );
}

type HighlightFieldSurfaceProps = { isSelected: boolean; takesPictures: boolean; testID: string };

function HighlightFieldSurface({ isSelected, takesPictures, testID }: HighlightFieldSurfaceProps) {
  return (
    <View
      className={cn(
        'absolute inset-0 -z-10 rounded-md border',
        isSelected
          ? 'border-stroke-selected-brand bg-surface-selected-brand'
          : 'border-input bg-muted-surface',
        takesPictures && !isSelected && 'border-dashed',
      )}
      pointerEvents="none"
      testID={testID}
    />
  );
}
