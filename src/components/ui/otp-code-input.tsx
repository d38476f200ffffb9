import { useLingui } from '@lingui/react';
import { InputOTP, REGEXP_ONLY_DIGITS } from 'heroui-native/input-otp';
import { useEffect, useRef } from 'react';
import { StyleSheet, type TextInputProps } from 'react-native';

import { cn } from './class-names';
import { useSnappedTypographyAccessibilityProps } from './font-scale';
import { TYPOGRAPHY_TOKENS } from './tokens';
import { Typography } from './typography';

export type OtpCodeInputProps = {
  length?: number;
  value: string;
  onChangeText: (code: string) => void;
  /** Gets each complete code once, and again only after the field was shorter in between. */
  onComplete?: (code: string) => void;
  autoFocus?: boolean;
  onBlur?: () => void;
  isDisabled?: boolean;
  isInvalid?: boolean;
};

/**
 * The code within a pasted text: the first number of the right length, since the whole message may
 * come along. Digits that stood in the field before do not belong to it.
 */
export function readPastedCode(text: string, typed: string, length: number): string {
  const pasted = text.startsWith(typed) ? text.slice(typed.length) : text;
  const code = pasted.match(/\d+/g)?.find((digits) => digits.length === length);
  if (code) return code;
  const digits = pasted.replace(/\D/g, '');
  return digits.length >= length ? digits : text.replace(/\D/g, '');
}

/** A row of cells over one text field, which also takes pasted codes and those of the system. */
export function OtpCodeInput({
  length = 4,
  value,
  onChangeText,
  onComplete,
  autoFocus = true,
  onBlur,
  isDisabled = false,
  isInvalid = false,
}: OtpCodeInputProps) {
  const { _ } = useLingui();
  const fontScale = useSnappedTypographyAccessibilityProps(
    'chrome',
    TYPOGRAPHY_TOKENS['2xl'].fontSize,
  );
  const completed = useRef<string | null>(null);
  useEffect(() => {
    if (value.length < length) completed.current = null;
  }, [value, length]);

  const complete = (code: string) => {
    if (isDisabled || code === completed.current) return;
    completed.current = code;
    onComplete?.(code);
  };
  // While disabled, the field keeps the focus and only ignores what is typed: otherwise the
  // keyboard would close during each check and come back for the next try.
  const field: TextInputProps = {
    ...{ 'aria-invalid': isInvalid },
    accessibilityHint: _('nQwQNK' /* Enter the code */),
    accessibilityLabel: _('qTZ2Gf' /* Verification code */),
    // Not the kit's "text", which keeps screen readers from calling it a field.
    accessibilityRole: undefined,
    accessibilityValue: { text: value },
    autoFocus,
    // Cut to length by the cells: a pasted code may bring spaces or words along.
    maxLength: undefined,
    // Android draws it in a window of its own, so it would show without its text.
    selectionHandleColor: 'transparent',
    // Unseen over the cells. Android hides from screen readers what has no opacity at all.
    style: [StyleSheet.absoluteFill, { color: 'transparent', opacity: 0.01 }],
    testID: 'otp-code-input',
  };
  return (
    <InputOTP
      isInvalid={isInvalid}
      maxLength={length}
      onBlur={onBlur}
      onChange={(code) => {
        if (!isDisabled) onChangeText(code);
      }}
      onComplete={complete}
      pasteTransformer={(text) => readPastedCode(text, value, length)}
      pattern={REGEXP_ONLY_DIGITS}
      textInputProps={field}
      value={value}
    >
      <InputOTP.Group className="flex-1 gap-2">
        {({ slots }) =>
          slots.map(({ index, char, isActive }) => (
            <InputOTP.Slot
              key={index}
              background={null}
              className={cn(
                'h-14 w-auto flex-1 rounded-control border border-input bg-surface-field outline-0',
                isActive && 'border-ring',
                isInvalid && 'border-destructive',
                isDisabled && 'opacity-disabled',
              )}
              index={index}
              testID={`otp-slot-${index}`}
            >
              <Typography className="text-2xl text-foreground" weight="semibold" {...fontScale}>
                {char}
              </Typography>
              <InputOTP.SlotCaret className="bg-primary" />
            </InputOTP.Slot>
          ))
        }
      </InputOTP.Group>
    </InputOTP>
  );
}
