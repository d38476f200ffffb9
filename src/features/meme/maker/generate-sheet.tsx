import { useLingui } from '@lingui/react';
import { replaceEqualDeep } from '@tanstack/react-query';
import { DiceFiveIcon } from 'phosphor-react-native/src/icons/DiceFive';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { useState } from 'react';
import { View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

import type { MemeInputSchema } from '../schema';
import { FieldControl } from './field-control';
import { type Answers, isBlocked, schemaDefaults } from './input-answers';

type GenerateSheetProps = {
  visible: boolean;
  schema: MemeInputSchema;
  /** A generation is running. */
  isPending: boolean;
  onClose: () => void;
  /** True when it brought something, and the sheet can close. */
  onSubmit: (answers: Answers, random: boolean) => Promise<boolean>;
};

/** Asks what the generated texts should be about. */
export function GenerateSheet({
  visible,
  schema,
  isPending,
  onClose,
  onSubmit,
}: GenerateSheetProps) {
  const { _ } = useLingui();
  const [form, setForm] = useState({ schema, answers: schemaDefaults(schema) });
  // The same questions, read once more, leave the answers alone.
  if (replaceEqualDeep(form.schema, schema) !== form.schema) {
    setForm({ schema, answers: schemaDefaults(schema) });
  }
  const { answers } = form;
  const answer = (key: string, value: Answers[string]) =>
    setForm((now) => ({ ...now, answers: { ...now.answers, [key]: value } }));

  const submit = async (random: boolean) => {
    if (!isPending && (await onSubmit(answers, random))) onClose();
  };
  const title = _('7yYgvg' /* Help me meme */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      onClose={onClose}
      testID="meme-generate-sheet"
      visible={visible}
    >
      <SheetHeader title={title} />
      <View className="shrink">
        <BottomSheetScrollView>
          <View className="gap-5 px-panel-inset pb-5">
            {schema.fields.map((field) => (
              <Question
                key={field.key}
                field={field}
                onAnswer={answer}
                value={answers[field.key] ?? (field.type === 'toggle' ? false : '')}
              />
            ))}
          </View>
        </BottomSheetScrollView>
      </View>
      <View className="flex-row flex-wrap gap-3 px-panel-inset pb-4">
        {schema.supportsRandom && (
          <Button disabled={isPending} onPress={() => submit(true)} variant="secondary">
            <Icon as={DiceFiveIcon} />
            <Button.Label>{_('eeKJs7' /* Surprise me */)}</Button.Label>
          </Button>
        )}
        <Button
          className="grow"
          disabled={isPending || isBlocked(schema, answers)}
          onPress={() => submit(false)}
          variant="primary"
        >
          {isPending ? <Spinner size="sm" /> : <Icon as={SparkleIcon} weight="fill" />}
          <Button.Label>
            {isPending ? _('GlUq0l' /* Thinking */) : _('5uTUkL' /* Generate */)}
          </Button.Label>
        </Button>
      </View>
    </BottomSheet>
  );
}

type QuestionProps = {
  field: MemeInputSchema['fields'][number];
  value: Answers[string];
  onAnswer: (key: string, value: Answers[string]) => void;
};

const Question = ({ field, value, onAnswer }: QuestionProps) => (
  <View className="gap-2">
    <Typography type="body-sm" weight="semibold">
      {field.label}
    </Typography>
    <FieldControl field={field} onChange={(answer) => onAnswer(field.key, answer)} value={value} />
  </View>
);
