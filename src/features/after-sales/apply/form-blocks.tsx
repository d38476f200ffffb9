/*
 * Lays out the three blocks of an application, which are the reason, the description and the
 * photos, each with its own error message below it. The values live in the form passed in from
 * outside: a picked reason or typed text is written there first, and then onInput tells the
 * parent. The photos are different, since EvidencePicker works on the evidence object and nothing
 * here writes imageAssetIds. While laying out, each block reports its vertical position through
 * onPlace.
 */
import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { type Control, useController, useFormState, type UseFormReturn } from 'react-hook-form';
import { type LayoutChangeEvent, View } from 'react-native';

import { Textarea } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';

import { Section } from '../page-kit';
import type { AfterSaleOptions, ApplicationBody } from '../schema';
import { EvidencePicker } from './evidence-picker';
import { ReasonPicker } from './reason-picker';
import type { Evidence } from './use-evidence';

type Field = keyof ApplicationBody;

type FormBlocksProps = {
  form: UseFormReturn<ApplicationBody>;
  evidence: Evidence;
  options: AfterSaleOptions;
  disabled: boolean;
  redirect: string;
  /** The user has changed something, and what failed before is history. */
  onInput: () => void;
  /** Where each block begins. */
  onPlace: (field: Field, y: number) => void;
};

export function FormBlocks(props: FormBlocksProps) {
  const { form, evidence, options, disabled, redirect, onInput, onPlace } = props;
  const { _ } = useLingui();
  const { control, trigger } = form;
  const { field: reason } = useController({ control, name: 'reasonCode' });
  const { field: description } = useController({ control, name: 'description' });
  const { reasons, imagesRequired, maxImages, maxDescriptionLength } = options;
  // Undefined while no code matches a reason, as before the first choice, and the description is
  // then titled as optional. Picking a reason with descriptionRequired set turns the title to
  // required in the next render.
  const needsWords = reasons.find(({ code }) => code === reason.value)?.descriptionRequired;
  // Binds one field name to everything a Block needs, so that the error shown and the position
  // reported can't belong to different fields.
  const block = (name: Field) => ({
    control,
    name,
    // React Native measures y from the parent view. The blocks are siblings in a fragment, so
    // their y values share one origin and can be compared, but that origin is the view around
    // FormBlocks and not the screen.
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => onPlace(name, nativeEvent.layout.y),
  });
  return (
    <>
      <Block {...block('reasonCode')}>
        <ReasonPicker
          disabled={disabled}
          onChange={(code) => {
            // The new code must be in the form before trigger runs, or the check would still see
            // the old one.
            reason.onChange(code);
            onInput();
            // The description is checked along with the reason, because the choice decides whether
            // words are needed: a message below the description may have to come or go though its
            // text is the same.
            void trigger(['reasonCode', 'description']);
          }}
          reasons={reasons}
          value={reason.value}
        />
      </Block>
      <Block {...block('description')}>
        <Section
          accessory={
            // As wide as the longest count, so that it does not change its line while one types.
            <Typography
              align="end"
              className="ml-auto min-w-16 tabular-nums"
              color="muted"
              type="body-xs"
            >
              {description.value.length} / {maxDescriptionLength}
            </Typography>
          }
          title={
            needsWords
              ? _('AQpEY5' /* Problem description (required) */)
              : _('xeml4o' /* Problem description (optional) */)
          }
        >
          <Textarea
            accessibilityLabel={_('xESqcu' /* Problem description */)}
            editable={!disabled}
            maxLength={maxDescriptionLength}
            numberOfLines={3}
            onBlur={description.onBlur}
            onChangeText={(text) => {
              description.onChange(text);
              onInput();
            }}
            placeholder={_('0WlVfl' /* Describe the problem to help support handle it sooner */)}
            value={description.value}
          />
        </Section>
      </Block>
      <Block {...block('imageAssetIds')}>
        <Section
          title={
            imagesRequired
              ? _('G7jkuI' /* Image evidence (required) */)
              : _('-iRnHH' /* Image evidence (optional) */)
          }
        >
          <EvidencePicker
            disabled={disabled}
            evidence={evidence}
            maxImages={maxImages}
            redirect={redirect}
          />
        </Section>
      </Block>
    </>
  );
}

type BlockProps = {
  control: Control<ApplicationBody>;
  name: Field;
  onLayout: (event: LayoutChangeEvent) => void;
  children: ReactNode;
};

/** A part of the form, and below it what is wrong with its value. */
function Block({ control, name, onLayout, children }: BlockProps) {
  // Subscribed by name, so that an error in another field need not render this block again.
  const { errors } = useFormState({ control, name });
  const message = errors[name]?.message;
  return (
    <View className="gap-1.5" onLayout={onLayout}>
      {children}
      {message ? (
        <Typography aria-live="polite" className="px-panel-inset text-xs text-on-danger-soft">
          {message}
        </Typography>
      ) : null}
    </View>
  );
}
