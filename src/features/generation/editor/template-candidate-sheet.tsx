/*
 * Edits one input of a template in a panel over the editor. `TemplateCandidateSheet` finds the
 * input, and `CandidateSheet` works out its value, its text and whether it can be confirmed. It
 * then hands these to one of two layouts: pictures with optional words, or suggestions with an
 * optional field. Changes go to the parent through `onChange` at once, and come back through
 * `values`. Confirming therefore only closes the panel.
 */
import { useLingui } from '@lingui/react';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { type RefObject, useEffect, useRef, useState } from 'react';
import {
  Pressable,
  ScrollView,
  StyleSheet,
  type TextInput,
  useWindowDimensions,
  View,
} from 'react-native';
import Animated, {
  FadeIn,
  FadeOut,
  type SharedValue,
  useAnimatedStyle,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ariaState } from '@/components/ui/accessibility-state';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Input } from '@/components/ui/input';
import { usePastDoubleTap } from '@/components/ui/past-double-tap';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import type { GalleryTemplate, TemplateInput } from '@/features/gallery/templates/schema';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useScreenBackButton } from '@/navigation/screen-back-button';
import { useKeyboardMetrics } from '@/platform/keyboard';

import {
  getCandidateOptions,
  getCandidateSelectedValue,
  getEditableValue,
  getInputDisplayValue,
  inputSupportsImage,
  picturesOf,
  pictureSourcesOf,
  textValue,
} from '../input-values';
import {
  getTemplateInputLiteralFallback,
  ownValue,
  type TemplateInputValue,
  type TemplateInputValues,
} from '../prompt-language';
import { type PictureSource, TemplateMediaMenu } from '../template-media-menu';

type TemplateCandidateSheetProps = {
  visible: boolean;
  template: GalleryTemplate;
  activeInputId: string | null;
  values: TemplateInputValues;
  /** Where the chosen pictures are, by asset id. */
  assetUrls?: Record<string, string>;
  /**
   * While this is true the picture tile is locked and shows a spinner.
   */
  uploading: boolean;
  /** How much of the window the keyboard covers, on the UI thread. */
  keyboardInset: SharedValue<number>;
  /**
   * Called for each change of the text and for a chosen suggestion. Closing by the scrim or the
   * back button therefore discards nothing.
   */
  onChange: (inputId: string, value: TemplateInputValue) => void;
  /**
   * Only names the source. Opening it, uploading the picture and storing the value are left to the
   * parent.
   */
  onPickImageSource: (inputId: string, source: PictureSource) => void;
  onClose: () => void;
};

/** Changes one input of the prompt, in a panel that stands on the keyboard. */
export function TemplateCandidateSheet({
  visible,
  activeInputId,
  ...props
}: TemplateCandidateSheetProps) {
  // An id that the template does not have shows nothing, just like no id at all.
  const input = props.template.inputs.find(({ id }) => id === activeInputId);
  if (!visible || !input) return null;
  // The key gives each input a panel of its own. Without it, the words typed for one input would
  // still stand in the field of the next.
  return <CandidateSheet key={input.id} input={input} {...props} />;
}

/**
 * Limits of the panel's height. The lower one wins, even where less room is left above the
 * keyboard.
 */
const LEAST_HEIGHT = 230;
const MOST_HEIGHT = 330;
/** What stays in view of the prompt above the panel. */
const ROOM_ABOVE = 178;

type CandidateSheetProps = Omit<TemplateCandidateSheetProps, 'visible' | 'activeInputId'> & {
  input: TemplateInput;
};

function CandidateSheet({
  input,
  template,
  values,
  assetUrls = {},
  uploading,
  keyboardInset,
  onChange,
  onPickImageSource,
  onClose,
}: CandidateSheetProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const value = ownValue(values, input.id);
  // The words that the template itself has for this input, or an empty string where it has none.
  // They serve the text field as well as the list of suggestions.
  const fallback = getTemplateInputLiteralFallback(template, input.id) ?? '';
  const editable = getEditableValue(input, value, fallback);
  // What the user typed. A cleared field must stay empty, not show the template's own value again.
  const [typed, setTyped] = useState<string | null>(null);
  // Null means that there is no field. Otherwise typed words win, and `??` matters here: an empty
  // string is kept as typed, while `||` would bring back the template's words.
  const text = editable === null ? null : (typed ?? editable);

  // Going back closes the panel first, not the whole editor.
  useScreenBackButton(onClose);
  // Opening the panel puts the scrim under the finger. The second tap of a double tap would close
  // it again at once, so the scrim asks this first.
  const isPastDoubleTap = usePastDoubleTap();
  const field = useRef<TextInput>(null);
  const hasField = editable !== null;
  useEffect(() => {
    // A panel for choices only has nothing to focus. For the others this repeats what `autoFocus`
    // has already tried, 40 ms later.
    if (!hasField) return;
    // Android at times forgets the first call while the panel is still coming up.
    const timer = setTimeout(() => field.current?.focus(), 40);
    // Closing the panel within that time cancels the call.
    return () => clearTimeout(timer);
  }, [hasField]);

  const panelStyle = useAnimatedStyle(() => {
    // In a window 800 high with a keyboard of 300, the room is 800 - 300 - 178 = 322, which
    // becomes the height. Without a keyboard it would be 622 and is cut to 330. In a window 640
    // high it is 162 and is raised to 230. The inset is a shared value, so the panel follows the
    // keyboard without rendering again.
    const room = window.height - keyboardInset.get() - ROOM_ABOVE;
    return {
      bottom: keyboardInset.get(),
      height: Math.max(LEAST_HEIGHT, Math.min(MOST_HEIGHT, room)),
    };
  }, [window.height]);

  const takesPictures = inputSupportsImage(input);
  // Where pictures are taken, one picture or some words will do. Elsewhere a field must hold more
  // than spaces, while an input with choices only can be confirmed at any time, as its `text` is
  // null.
  const canConfirm = takesPictures
    ? picturesOf(value).length > 0 || Boolean(text?.trim())
    : text === null || text.trim() !== '';
  // What both layouts need, prepared once, so that they can't differ on when an input is complete.
  const parts: PartsProps = {
    input,
    value,
    field,
    text,
    canConfirm,
    // The words are kept here exactly as typed, and the parent gets them in the form that
    // `textValue` makes for this input. The field shows the former, so that conversion never
    // changes the text under the cursor.
    onWrite: (words) => {
      setTyped(words);
      onChange(input.id, textValue(input, words));
    },
    // The return key calls this too, and it knows nothing of the disabled button. That is why the
    // condition is checked here again.
    onConfirm: () => canConfirm && onClose(),
  };
  // The panel comes after the scrim and so lies above it: a tap on the panel does not reach the
  // scrim. Of several pictures, the last one is shown, here and in the tile's recycling key.
  return (
    <View className="absolute inset-0 z-10">
      <Animated.View
        entering={FadeIn.duration(120)}
        exiting={FadeOut.duration(90)}
        style={StyleSheet.absoluteFill}
      >
        <Pressable
          accessibilityLabel={_('_Qdf2L' /* Close this input */)}
          className="flex-1 bg-overlay-scrim-subtle"
          onPress={() => isPastDoubleTap() && onClose()}
          role="button"
        />
      </Animated.View>
      <Animated.View
        entering={FadeIn.duration(100)}
        exiting={FadeOut.duration(80)}
        style={[styles.panel, panelStyle]}
        testID="template-candidate-panel"
      >
        <View
          className="flex-1 overflow-hidden rounded-t-card border-t border-border bg-card"
          testID="template-candidate-surface"
        >
          {takesPictures ? (
            <PictureLayout
              {...parts}
              onPick={(source) => onPickImageSource(input.id, source)}
              uploading={uploading}
              url={ownValue(assetUrls, picturesOf(value).at(-1) ?? '')}
            />
          ) : (
            <CandidateLayout
              {...parts}
              fallback={fallback}
              onChoose={(candidate) => {
                // Choosing is also confirming. The value has to be passed on before the panel
                // closes, and `typed` needs no update, since it goes away with the panel.
                onChange(input.id, textValue(input, candidate));
                onClose();
              }}
            />
          )}
        </View>
      </Animated.View>
    </View>
  );
}

type PartsProps = {
  input: TemplateInput;
  value: TemplateInputValue | undefined;
  /**
   * Made by `CandidateSheet`, which focuses the field, and attached in whichever layout is shown.
   */
  field: RefObject<TextInput | null>;
  /** Null when the input offers choices only. */
  text: string | null;
  /**
   * Disables the confirm button. `onConfirm` checks the same value itself.
   */
  canConfirm: boolean;
  onWrite: (text: string) => void;
  onConfirm: () => void;
};

type CandidateLayoutProps = PartsProps & {
  fallback: string;
  onChoose: (candidate: string) => void;
};

function CandidateLayout(props: CandidateLayoutProps) {
  const { input, value, text, canConfirm, fallback, onConfirm, onChoose } = props;
  const { _ } = useLingui();
  const bottom = useFreeEdge();
  // Stands in place of the field when the input has choices only.
  const display = useInLanguage(() => getInputDisplayValue(input, value));
  // This and the options below get the same fallback, so that the template's own words are treated
  // alike in the list and in the selection.
  const selected = getCandidateSelectedValue(input, value, fallback);
  const candidates = getCandidateOptions(input, fallback);
  return (
    <>
      <View className="flex-1 px-panel-inset pt-4" testID="template-candidate-selection-region">
        <Typography numberOfLines={1} role="heading" weight="bold">
          {_('R9bfxa' /* {0} */, { 0: input.label })}
        </Typography>
        <Typography color="muted" type="body-xs">
          {text === null
            ? _('Aq-wjK' /* Choose a suggestion */)
            : _('1--Tbh' /* Choose a suggestion or type below */)}
        </Typography>
        <ScrollView
          alwaysBounceVertical={false}
          className="mt-3 flex-1"
          contentContainerClassName="gap-2 pb-3"
          keyboardShouldPersistTaps="handled"
          overScrollMode="never"
          showsVerticalScrollIndicator={false}
          testID="template-candidate-options"
        >
          {candidates.map(({ label, value: candidate }, index) => {
            // The selected text may be either the value or the label of a candidate. With the
            // label `Blue` and the value `blue`, both mark the button. The keys are positions, so
            // two suggestions with the same text do not collide.
            const isSelected = candidate === selected || label === selected;
            return (
              <Button
                key={index}
                accessibilityLabel={label}
                accessibilityState={{ selected: isSelected }}
                className="w-full justify-start rounded-control px-4"
                onPress={() => onChoose(candidate)}
                variant={isSelected ? 'neutral' : 'secondary'}
              >
                <Button.Label className="flex-1 text-left">{label}</Button.Label>
              </Button>
            );
          })}
          {candidates.length === 0 && (
            <Typography className="py-4" color="muted" type="body-sm">
              {_('uDQ6jv' /* No suggestions here. Write your own. */)}
            </Typography>
          )}
        </ScrollView>
      </View>
      <View
        className="border-t border-border px-panel-inset pt-2"
        style={{ paddingBottom: bottom }}
      >
        <View
          className="min-h-12 flex-row items-center rounded-full bg-muted-surface pr-1 pl-4"
          testID="template-candidate-input-shell"
        >
          {text === null ? (
            <Typography className="flex-1" numberOfLines={1}>
              {display}
            </Typography>
          ) : (
            <OwnTextField {...props} placeholder={_('cjM4yy' /* Your own words */)} />
          )}
          <Button
            accessibilityLabel={_('DB9uPu' /* Confirm and close {0} editing */, { 0: input.label })}
            className="size-12 bg-transparent"
            disabled={!canConfirm}
            onPress={onConfirm}
            size="icon"
            variant="ghost"
          >
            <View
              className={cn(
                'size-9 items-center justify-center rounded-full',
                canConfirm ? 'bg-action-neutral' : 'bg-secondary',
              )}
              testID="template-candidate-confirm-visual"
            >
              <Icon
                as={CheckIcon}
                className={canConfirm ? 'text-on-action-neutral' : 'text-muted-foreground'}
                size={18}
                testID="template-candidate-confirm-icon"
                weight="bold"
              />
            </View>
          </Button>
        </View>
      </View>
    </>
  );
}

type PictureLayoutProps = PartsProps & {
  /** Where the latest picture is, once that is known. */
  url: string | undefined;
  uploading: boolean;
  /**
   * Gets the source that was chosen in the menu, after the menu has closed.
   */
  onPick: (source: PictureSource) => void;
};

function PictureLayout(props: PictureLayoutProps) {
  const { input, value, text, canConfirm, url, uploading, onConfirm, onPick } = props;
  const { _ } = useLingui();
  const bottom = useFreeEdge();
  // The menu opens over the place of the text field, next to the tile that toggles it.
  const [isMenuOpen, setMenuOpen] = useState(false);
  const { label } = input;
  // Album and camera are offered or left out together, as both bring pictures from the device.
  // Materials are decided separately.
  const sources = pictureSourcesOf(input);
  // An input that also takes words gets a general hint naming its label. One for pictures only
  // shows the template's hint, which a `subject` keeps under `image`. If none of these gives a
  // text, the line is left out.
  const hint =
    text !== null
      ? _('yXHS-O' /* Add an image, or say it in a few words */, { 0: label, 1: label })
      : input.type === 'image'
        ? input.hint
        : input.type === 'subject' && input.image.hint;
  // While the menu is open, the words beneath are made invisible but stay mounted. Removing them
  // would take away the focused field, and the keyboard with it. The minimum height keeps the
  // place beside the tile even where there is no field.
  return (
    <View className="flex-1" testID="template-image-definition-region">
      <View className="px-panel-inset pt-4" testID="template-image-definition-header">
        <Typography numberOfLines={2} role="heading" weight="bold">
          {text !== null
            ? _('LmB1XL' /* {0}: image or words */, { 0: label })
            : _('o_00r1' /* {0}: choose an image */, { 0: label })}
        </Typography>
        {hint ? (
          <Typography color="muted" numberOfLines={2} type="body-xs">
            {hint}
          </Typography>
        ) : null}
      </View>
      <ScrollView
        alwaysBounceVertical={false}
        className="flex-1"
        contentContainerClassName="px-panel-inset py-3"
        keyboardShouldPersistTaps="handled"
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        testID="template-image-definition-body"
      >
        <View className="flex-row gap-3" testID="template-candidate-media-anchor">
          <MediaTile
            hasPicture={picturesOf(value).length > 0}
            isOpen={isMenuOpen}
            label={label}
            onPress={() => setMenuOpen(!isMenuOpen)}
            recyclingKey={`template-candidate-reference-${picturesOf(value).at(-1)}`}
            uploading={uploading}
            url={url}
          />
          <View className="min-h-24 flex-1" testID="template-candidate-media-content">
            {text !== null && (
              <View className={cn('gap-2', isMenuOpen && 'opacity-0')} collapsable={false}>
                <Typography className="text-xs" color="muted">
                  {_('KWn84Z' /* Or in words */)}
                </Typography>
                <View className="min-h-12 justify-center rounded-control bg-muted-surface px-3">
                  <OwnTextField
                    {...props}
                    placeholder={_('bT3J8w' /* What should it be? */, { 0: label })}
                  />
                </View>
              </View>
            )}
            <TemplateMediaMenu
              allowAlbum={sources.device}
              allowCamera={sources.device}
              allowMaterials={sources.materials}
              className="absolute inset-x-0 top-0"
              onSelect={(source) => {
                // The menu closes before the source opens, so it is not still there when the user
                // returns with a picture.
                setMenuOpen(false);
                onPick(source);
              }}
              visible={isMenuOpen}
            />
          </View>
        </View>
      </ScrollView>
      <View
        className="flex-row justify-end px-panel-inset"
        style={{ paddingBottom: bottom }}
        testID="template-image-definition-footer"
      >
        <Button
          accessibilityLabel={_('DB9uPu' /* Confirm and close {0} editing */, { 0: label })}
          className="rounded-full px-6"
          disabled={!canConfirm}
          onPress={onConfirm}
        >
          {_('YKFpnB' /* Done */)}
        </Button>
      </View>
    </View>
  );
}

type MediaTileProps = {
  label: string;
  /**
   * Whether the input has a picture. This can be true while `url` is still unknown.
   */
  hasPicture: boolean;
  url: string | undefined;
  recyclingKey: string;
  uploading: boolean;
  isOpen: boolean;
  onPress: () => void;
};

function MediaTile(props: MediaTileProps) {
  const { label, hasPicture, url, recyclingKey, uploading, isOpen, onPress } = props;
  const { _ } = useLingui();
  // The picture shows only when it is chosen, its address is known and no upload runs. During a
  // replacement the spinner thus takes the place of the old picture.
  const isShown = hasPicture && url !== undefined && !uploading;
  // The upload is named first, whatever was chosen before. A picture without a known address still
  // reads "Change image", although the tile shows the plus sign.
  const caption = uploading
    ? _('xmuRsu' /* Uploading */)
    : hasPicture
      ? _('k5LbQ4' /* Change image */)
      : _('v_9kxn' /* Add image */);
  // The lock is given twice: `disabled` stops the press, and `ariaState` tells screen readers
  // about it and about the running upload. The dashed border marks the tile as long as it shows no
  // picture.
  return (
    <Pressable
      {...ariaState({ expanded: isOpen, disabled: uploading, busy: uploading })}
      accessibilityLabel={_('2EfgiL' /* Upload {0} picture */, { 0: label })}
      className={cn(
        'size-24 items-center justify-center gap-1 overflow-hidden rounded-card-compact bg-muted-surface active:opacity-pressed',
        !isShown && 'border border-dashed border-stroke-selected-brand',
      )}
      disabled={uploading}
      onPress={onPress}
      role="button"
    >
      {isShown ? (
        <Image
          accessible={false}
          className="size-full"
          imageDelivery="thumbnail"
          recyclingKey={recyclingKey}
          source={url}
        />
      ) : (
        <>
          {uploading ? (
            <Spinner size="sm" />
          ) : (
            <Icon as={PlusIcon} className="text-content-brand" size={22} />
          )}
          <Typography align="center" className="px-1 text-xs" numberOfLines={2}>
            {caption}
          </Typography>
        </>
      )}
    </Pressable>
  );
}

/**
 * Takes all the shared parts, so each layout can pass its own props on and add just the
 * placeholder.
 */
type OwnTextFieldProps = PartsProps & { placeholder: string };

function OwnTextField({ input, field, text, onWrite, onConfirm, placeholder }: OwnTextFieldProps) {
  const { _ } = useLingui();
  // Both layouts render this only when `text` is not null, so the empty string at `value` merely
  // satisfies the type. The value is controlled: each change goes through `onWrite` and returns as
  // `text`.
  return (
    <Input
      ref={field}
      accessibilityLabel={_('gIQryX' /* Your own words for {0} */, { 0: input.label })}
      autoFocus
      // The return key confirms. If there is nothing to confirm yet, the keyboard stays open.
      blurOnSubmit={false}
      className="flex-1"
      onChangeText={onWrite}
      onSubmitEditing={onConfirm}
      placeholder={placeholder}
      returnKeyType="done"
      submitBehavior="submit"
      value={text ?? ''}
      variant="bare"
    />
  );
}

/** The space below the panel's content: the panel itself reaches down to the edge of the screen. */
function useFreeEdge(): number {
  const insets = useSafeAreaInsets();
  // With the keyboard open the space is 8. With it closed, an inset of 34 gives 34, and an inset
  // of 0 gives 12.
  const { visible } = useKeyboardMetrics();
  // An open keyboard covers the system's bar, so no room is needed for that.
  return visible ? 8 : Math.max(insets.bottom, 12);
}

/**
 * Only the sides are fixed here. `bottom` and `height` come from the animated style, which follows
 * the keyboard.
 */
const styles = StyleSheet.create({ panel: { position: 'absolute', left: 0, right: 0 } });
