/*
 * Draws the form for a template's inputs, with the values held by the parent. A switch on the
 * input's type picks the field to draw, inside a shared frame with label and error, and edits
 * travel back up through `onChange` together with the input's id. Picture fields do not fetch
 * anything: they ask for a source through `onPickImageSource`, and the chosen picture shows up
 * once the parent passes new `values` and `assetUrls`. Image and subject inputs share one picture
 * grid.
 */
import { useLingui } from '@lingui/react';
import { ImageSquareIcon } from 'phosphor-react-native/src/icons/ImageSquare';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { FieldFrame } from '@/components/ui/form-field';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Input, Textarea } from '@/components/ui/input';
import { AddPhotoTile, PhotoGrid, PhotoTile } from '@/components/ui/photo-grid';
import { Typography } from '@/components/ui/typography';
import type { TemplateInput } from '@/features/gallery/templates/schema';

import { picturesOf, pictureSourcesOf } from './input-values';
import {
  ownValue,
  subjectOf,
  type TemplateInputValue,
  type TemplateInputValues,
} from './prompt-language';

/**
 * Narrows the union of inputs to the variant with the given type, so that the select field, for
 * example, may read `options` without a check.
 */
type InputOf<Type> = Extract<TemplateInput, { type: Type }>;

type TemplateStructuredInputsProps = {
  inputs: TemplateInput[];
  values: TemplateInputValues;
  /** What is wrong, by input id. */
  errors?: Record<string, string>;
  /** Where the chosen pictures are, by asset id. */
  assetUrls?: Record<string, string>;
  /**
   * While an input is listed here, its pictures cannot be removed and its add tile shows as busy.
   */
  uploadingInputIds?: readonly string[];
  /**
   * Receives the complete new value of the input, not a difference: taking one of three pictures
   * away sends the two that remain.
   */
  onChange: (inputId: string, value: TemplateInputValue) => void;
  onPickImageSource: (inputId: string, source: 'album' | 'materials') => void;
};

/** The inputs of a template without a prompt to fill in, one below the other. */
export function TemplateStructuredInputs({
  inputs,
  values,
  errors = {},
  assetUrls = {},
  uploadingInputIds = [],
  onChange,
  onPickImageSource,
}: TemplateStructuredInputsProps) {
  // Callbacks are bound to the input's id here, so the fields report bare values. The id is the
  // React key as well, and so must be unique among the inputs.
  return (
    <View className="gap-section-gap">
      {inputs.map((input) => (
        <TemplateStructuredInputField
          key={input.id}
          assetUrls={assetUrls}
          error={ownValue(errors, input.id)}
          input={input}
          onChange={(value) => onChange(input.id, value)}
          onPickImageSource={(source) => onPickImageSource(input.id, source)}
          uploading={uploadingInputIds.includes(input.id)}
          value={ownValue(values, input.id)}
        />
      ))}
    </View>
  );
}

/**
 * Without a type argument this covers all inputs, as the dispatcher needs; with one, it fits a
 * single kind of field.
 */
type FieldProps<Type = TemplateInput['type']> = {
  input: InputOf<Type>;
  /**
   * The type does not tie the value to the kind of input, so a field has to check the shape before
   * it uses it. Undefined stands for an input without a value yet.
   */
  value: TemplateInputValue | undefined;
  assetUrls: Record<string, string>;
  uploading: boolean;
  onChange: (value: TemplateInputValue) => void;
  onPickImageSource: (source: 'album' | 'materials') => void;
};

function TemplateStructuredInputField({
  error,
  input,
  ...props
}: FieldProps & { error: string | undefined }) {
  // Testing `input.type` on the object itself lets TypeScript narrow `input` for the field in each
  // case. A new type of input needs its own case; without one the frame would stand empty.
  const body = () => {
    switch (input.type) {
      case 'prompt':
        return <PromptField input={input} {...props} />;
      case 'select':
        return <SelectField input={input} {...props} />;
      case 'image':
        return <ImageField input={input} {...props} />;
      case 'subject':
        return <SubjectField input={input} {...props} />;
    }
  };
  return (
    <FieldFrame error={error} label={input.label} required={input.required}>
      {body()}
    </FieldFrame>
  );
}

/**
 * A suggestion replaces the whole text instead of being added to it. Its chip looks selected just
 * as long as the text equals it exactly, so typing one more letter clears the mark.
 */
function PromptField({ input, value, onChange }: FieldProps<'prompt'>) {
  const suggestions = input.suggestions ?? [];
  return (
    <>
      <Textarea
        accessibilityLabel={input.label}
        numberOfLines={3}
        onChangeText={onChange}
        placeholder={input.placeholder ?? undefined}
        textAlignVertical="top"
        value={typeof value === 'string' ? value : ''}
      />
      {suggestions.length > 0 && (
        <View className="flex-row flex-wrap gap-2">
          {suggestions.map((suggestion) => (
            <SuggestionChip
              key={suggestion}
              label={suggestion}
              onPress={() => onChange(suggestion)}
              selected={value === suggestion}
            />
          ))}
        </View>
      )}
    </>
  );
}

type SuggestionChipProps = {
  label: string;
  selected: boolean;
  disabled?: boolean;
  onPress: () => void;
};

/**
 * Pressing a chip that is already selected reports the press again; it does not take the choice
 * back.
 */
function SuggestionChip({ label, selected, disabled = false, onPress }: SuggestionChipProps) {
  return (
    <Pressable
      {...ariaState({ selected, disabled })}
      className={cn(
        'min-h-9 max-w-full justify-center rounded-full border px-3.5 py-1.5 active:opacity-pressed',
        selected
          ? 'border-stroke-selected-brand bg-surface-selected-brand'
          : 'border-border bg-card dark:border-transparent dark:bg-secondary',
      )}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      role="button"
    >
      <Typography
        className={cn('text-sm', selected && 'text-content-brand')}
        weight={selected ? 'semibold' : 'normal'}
      >
        {label}
      </Typography>
    </Pressable>
  );
}

/**
 * One option at a time: pressing another replaces the value, and pressing the chosen one sends the
 * same value again, so a choice cannot be cleared here.
 */
function SelectField({ input, value, onChange }: FieldProps<'select'>) {
  // Three tiles fill a row exactly: 3 × 31% for the tiles and 2 × 3.5% for the gaps make 100%.
  return (
    <View className="flex-row flex-wrap gap-x-[3.5%] gap-y-3">
      {input.options.map((option) => {
        const isSelected = option.value === value;
        return (
          <Pressable
            key={option.value}
            {...ariaState({ selected: isSelected })}
            accessibilityLabel={option.label}
            className={cn(
              'min-h-12 w-[31%] overflow-hidden rounded-md border active:opacity-pressed',
              !option.thumbnail && 'justify-center',
              isSelected
                ? 'border-stroke-selected-brand bg-surface-selected-brand'
                : 'border-border bg-card dark:border-input',
            )}
            onPress={() => onChange(option.value)}
            role="button"
          >
            {option.thumbnail ? (
              <Image
                accessibilityLabel={option.label}
                className="aspect-square w-full"
                imageDelivery="card"
                recyclingKey={`template-structured-option-${input.id}-${option.value}`}
                source={option.thumbnail}
              />
            ) : null}
            <View className="px-1.5 py-2">
              <Typography
                align="center"
                className={cn('text-xs', isSelected && 'text-content-brand')}
                numberOfLines={2}
                weight={isSelected ? 'semibold' : 'normal'}
              >
                {option.label}
              </Typography>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Sends a bare list of asset ids, unlike the subject field, which wraps them in an object with a
 * mode. Removing the last picture sends an empty list. `canAdd` is not passed, so its default
 * leaves room until `maxCount` is reached.
 */
function ImageField({ input, value, onChange, onPickImageSource, ...props }: FieldProps<'image'>) {
  const assetIds = picturesOf(value);
  return (
    <StructuredImageField
      assetIds={assetIds}
      hint={input.hint}
      inputId={input.id}
      label={input.label}
      maxCount={input.maxCount}
      onAdd={() => onPickImageSource('album')}
      onRemove={(assetId) => onChange(assetIds.filter((id) => id !== assetId))}
      {...props}
    />
  );
}

/**
 * The value is either words or pictures, never both. While there are pictures, the text part is
 * dimmed and locked; it opens again once the last one is removed.
 */
function SubjectField(props: FieldProps<'subject'>) {
  const { input, value, assetUrls, uploading, onChange, onPickImageSource } = props;
  const { id, label, text, image } = input;
  const { _ } = useLingui();
  const assetIds = picturesOf(value);
  // The two flags work separately: `device` allows the add tile, `materials` the library button
  // below it.
  const sources = pictureSourcesOf(input);
  const subject = subjectOf(value);
  // With pictures chosen this is empty, so the text box shows its placeholder and not older words.
  const written = subject?.mode === 'text' ? subject.value : '';
  const hasPictures = assetIds.length > 0;
  // Replaces the whole value, so any asset ids in it are gone afterwards.
  const write = (words: string) => onChange({ mode: 'text', value: words });

  // Removing the last picture switches back to text, since an image value without pictures is not
  // sent. From ['a', 'b'], removing 'a' sends image mode with ['b']; removing 'b' next sends text
  // mode with the default text, or an empty string if there is none.
  const remove = (assetId: string) => {
    const rest = assetIds.filter((other) => other !== assetId);
    if (rest.length > 0) onChange({ mode: 'image', assetIds: rest });
    else write(text.defaultValue ?? '');
  };
  return (
    <View className="gap-3">
      <StructuredImageField
        assetIds={assetIds}
        assetUrls={assetUrls}
        canAdd={sources.device}
        hint={image.hint}
        inputId={id}
        label={label}
        maxCount={image.maxCount}
        onAdd={() => onPickImageSource('album')}
        onRemove={remove}
        uploading={uploading}
      />
      {sources.materials && assetIds.length < image.maxCount && (
        <Button
          accessibilityLabel={_('QxCUc8' /* Choose from my library: {0} */, { 0: label })}
          className="self-start rounded-full px-4"
          disabled={uploading}
          onPress={() => onPickImageSource('materials')}
          size="sm"
          variant="secondary"
        >
          <Icon as={ImagesIcon} size={18} />
          <Button.Label>{_('OUNIoo' /* My library */)}</Button.Label>
        </Button>
      )}
      <View className="flex-row items-center gap-3">
        <View className="h-px flex-1 bg-border" />
        <Typography color="muted" type="body-xs">
          {_('Y1LN6L' /* or */)}
        </Typography>
        <View className="h-px flex-1 bg-border" />
      </View>
      <View className={cn('gap-3', hasPictures && 'opacity-disabled')} collapsable={false}>
        {text.suggestions.length > 0 && (
          <View className="flex-row flex-wrap gap-2">
            {text.suggestions.map((suggestion) => (
              <SuggestionChip
                key={suggestion}
                disabled={hasPictures}
                label={suggestion}
                onPress={() => write(suggestion)}
                selected={!hasPictures && written === suggestion}
              />
            ))}
          </View>
        )}
        {text.allowCustom && (
          <Input
            accessibilityLabel={label}
            // The whole part is dimmed already.
            className="opacity-100"
            editable={!hasPictures}
            onChangeText={write}
            placeholder={text.placeholder ?? undefined}
            value={written}
          />
        )}
      </View>
    </View>
  );
}

/**
 * An input for a single picture gets the large tile; one that takes several gets small tiles.
 */
const LARGE_TILE = 112;
const SMALL_TILE = 80;

type StructuredImageFieldProps = {
  inputId: string;
  label: string;
  hint?: string | null;
  maxCount: number;
  assetIds: string[];
  assetUrls: Record<string, string>;
  uploading: boolean;
  /**
   * Turns off just the add tile; pictures already chosen are still shown and can be removed.
   */
  canAdd?: boolean;
  onAdd: () => void;
  onRemove: (assetId: string) => void;
};

/**
 * The grid shared by image and subject inputs. A hint for a single picture is the caption of the
 * add tile and so goes away when the picture is there; for several it stands below the grid with
 * the count.
 */
function StructuredImageField({
  inputId,
  label,
  hint,
  maxCount,
  assetIds,
  assetUrls,
  uploading,
  canAdd = true,
  onAdd,
  onRemove,
}: StructuredImageFieldProps) {
  const { _ } = useLingui();
  const isSingle = maxCount === 1;
  const size = isSingle ? LARGE_TILE : SMALL_TILE;
  // With a `maxCount` of 3, two pictures leave room and three do not. Pictures beyond the limit
  // are still drawn, so that they can be removed.
  const hasRoom = canAdd && assetIds.length < maxCount;
  // Nothing to show and nothing to add: without this, an input for several pictures would still
  // draw its count, such as 0/3, under an empty grid.
  if (assetIds.length === 0 && !hasRoom) return null;
  // The index is part of the tile's key because the same asset id may stand in the list twice.
  // Without a hint, two of four pictures give " (2/4)", and the trim takes the leading space away.
  return (
    <View className="gap-2">
      <PhotoGrid>
        {assetIds.map((assetId, index) => (
          <PhotoTile
            key={`${assetId}-${index}`}
            accessibilityLabel={_('dkDR_b' /* {0}: image */, { 0: label })}
            imageDelivery="card"
            onRemove={uploading ? undefined : () => onRemove(assetId)}
            recyclingKey={`template-structured-input-${inputId}-${assetId}`}
            removeLabel={_('eTlJ2z' /* Remove image: {0} */, { 0: label })}
            size={size}
            source={ownValue(assetUrls, assetId)}
          />
        ))}
        {hasRoom && (
          <AddPhotoTile
            busy={uploading}
            caption={isSingle ? hint || _('v_9kxn' /* Add image */) : null}
            icon={ImageSquareIcon}
            label={_('tSn-eq' /* Add image: {0} */, { 0: label })}
            onPress={onAdd}
            size={size}
            spinnerTestID={`template-structured-upload-spinner-${inputId}`}
            testID={`template-structured-upload-${inputId}`}
          />
        )}
      </PhotoGrid>
      {!isSingle && (
        <Typography color="muted" type="body-xs">
          {_('YQAr_g' /* {text} ({aside}) */, {
            text: hint ?? '',
            aside: `${assetIds.length}/${maxCount}`,
          }).trim()}
        </Typography>
      )}
    </View>
  );
}
