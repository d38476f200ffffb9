import { useLingui } from '@lingui/react';
import { type RefObject, useEffect, useRef } from 'react';
import type { TextInput } from 'react-native';

import { Textarea } from '@/components/ui/input';
import { currentKeyboard } from '@/platform/keyboard-events';

import { LONGEST_PROMPT } from '../template-editor-model';

/** The field with its margins. The loading skeleton has the same height, so that nothing moves. */
export const FULL_PROMPT_HEIGHT = 226;

type FullPromptFieldProps = {
  field: RefObject<TextInput | null>;
  value: string;
  onChange: (text: string) => void;
};

export function FullPromptField({ field, value, onChange }: FullPromptFieldProps) {
  const { _ } = useLingui();
  return (
    <Textarea
      ref={field}
      accessibilityLabel={_('6me6xN' /* Full prompt */)}
      maxLength={LONGEST_PROMPT}
      numberOfLines={8}
      onChangeText={onChange}
      textAlignVertical="top"
      value={value}
      variant="bare"
    />
  );
}

/** Gives the field the keyboard back, after something else has had it. */
export function useRefocus(field: RefObject<TextInput | null>): () => void {
  const frame = useRef(0);
  useEffect(() => () => cancelAnimationFrame(frame.current), []);
  return () => {
    cancelAnimationFrame(frame.current);
    frame.current = requestAnimationFrame(() => {
      if (currentKeyboard()) return field.current?.focus();
      // Android opens no keyboard for a field that has the focus already.
      field.current?.blur();
      frame.current = requestAnimationFrame(() => field.current?.focus());
    });
  };
}
