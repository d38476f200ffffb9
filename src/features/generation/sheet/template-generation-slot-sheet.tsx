import { useLingui } from '@lingui/react';
import { type ComponentProps, useState } from 'react';
import { Keyboard, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';
import { Input } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';
import type { GalleryTemplate, TemplateInput } from '@/features/gallery/templates/schema';

import {
  getCandidateOptions,
  getCandidateSelectedValue,
  getEditableValue,
  inputSupportsImage,
  picturesOf,
  pictureSourcesOf,
  textValue,
} from '../input-values';
import {
  getTemplateInputLiteralFallback,
  ownValue,
  type TemplateInputValue,
} from '../prompt-language';
import { type PictureSource, TemplateMediaMenu } from '../template-media-menu';

type TemplateGenerationSlotSheetProps = {
  visible: boolean;
  animationConfigs: ComponentProps<typeof BottomSheet>['animationConfigs'];
  input: TemplateInput | undefined;
  template: GalleryTemplate;
  value: TemplateInputValue | undefined;
  /** Where the chosen pictures are, by asset id. */
  assetUrls: Record<string, string>;
  onChange: (inputId: string, value: TemplateInputValue) => void;
  onPickImage: (input: TemplateInput, source: PictureSource) => void;
  onClose: () => void;
  onDismissed: () => void;
};

/** Changes one input, in a sheet that takes the place of the one with the prompt. */
export function TemplateGenerationSlotSheet({
  visible,
  animationConfigs,
  input,
  onClose,
  onDismissed,
  ...props
}: TemplateGenerationSlotSheetProps) {
  // The content stays until the sheet has left the screen.
  const [shown, setShown] = useState(input);
  if (input && input !== shown) setShown(input);
  const close = () => {
    Keyboard.dismiss();
    onClose();
  };
  return (
    <BottomSheet
      accessibilityLabel={shown?.label ?? ''}
      animationConfigs={animationConfigs}
      backdrop="blur"
      onClose={close}
      onDismissed={onDismissed}
      testID="template-generation-slot-sheet"
      theme="light"
      visible={visible && input !== undefined}
    >
      {shown && <Slot {...props} input={shown} onDone={close} />}
    </BottomSheet>
  );
}

type SlotProps = Pick<
  TemplateGenerationSlotSheetProps,
  'template' | 'value' | 'assetUrls' | 'onChange' | 'onPickImage'
> & { input: TemplateInput; onDone: () => void };

function Slot(props: SlotProps) {
  const { input, template, value, assetUrls, onChange, onPickImage, onDone } = props;
  const { _ } = useLingui();
  const [text, setText] = useState('');
  const fallback = getTemplateInputLiteralFallback(template, input.id) ?? '';
  const selected = getCandidateSelectedValue(input, value, fallback);
  const hasField = getEditableValue(input, value, fallback) !== null;
  const sources = pictureSourcesOf(input);
  const [picture = ''] = picturesOf(value);
  const url = ownValue(assetUrls, picture);
  const candidates = getCandidateOptions(input, fallback);
  const write = (words: string) => onChange(input.id, textValue(input, words));
  return (
    <BottomSheetScrollView testID="template-generation-slot-scroll">
      <View className="gap-4 px-panel-inset pb-4">
        <View>
          <Typography className="text-lg" role="heading" weight="bold">
            {_('R9bfxa' /* {0} */, { 0: input.label })}
          </Typography>
          {candidates.length > 0 && (
            <Typography color="muted" type="body-sm">
              {hasField
                ? _('1--Tbh' /* Choose a suggestion or type below */)
                : _('Aq-wjK' /* Choose a suggestion */)}
            </Typography>
          )}
        </View>
        <View
          className={cn('gap-2', candidates.length === 0 && 'hidden')}
          testID="template-generation-slot-options"
        >
          {candidates.map((candidate, index) => {
            const isSelected = candidate.value === selected;
            return (
              <Button
                key={index}
                accessibilityLabel={candidate.label}
                accessibilityState={{ selected: isSelected }}
                className={cn(
                  'w-full justify-start rounded-control px-4',
                  isSelected && 'border border-stroke-selected-brand',
                )}
                onPress={() => {
                  write(candidate.value);
                  onDone();
                }}
                variant="secondary"
              >
                <Button.Label className="flex-1 text-left">{candidate.label}</Button.Label>
              </Button>
            );
          })}
        </View>
        {inputSupportsImage(input) && (
          <View className="gap-3">
            {url && (
              <Image
                accessible={false}
                className="size-16 rounded-md"
                imageDelivery="thumbnail"
                recyclingKey={picture}
                source={url}
              />
            )}
            <TemplateMediaMenu
              allowAlbum={sources.device}
              allowCamera={sources.device}
              allowMaterials={sources.materials}
              onSelect={(source) => onPickImage(input, source)}
              visible
            />
          </View>
        )}
        {hasField && (
          <Input
            accessibilityLabel={_('gIQryX' /* Your own words for {0} */, { 0: input.label })}
            // With nothing else to choose from, whoever opens the sheet wants to type.
            autoFocus={candidates.length === 0 && !inputSupportsImage(input)}
            onChangeText={(words) => {
              setText(words);
              write(words);
            }}
            onSubmitEditing={onDone}
            placeholder={_('cjM4yy' /* Your own words */)}
            returnKeyType="done"
            submitBehavior="submit"
            value={text}
          />
        )}
        <Button onPress={onDone}>{_('YKFpnB' /* Done */)}</Button>
      </View>
    </BottomSheetScrollView>
  );
}
