import { Input as KitInput } from 'heroui-native/input';
import { TextArea as KitTextArea } from 'heroui-native/text-area';
import type { ComponentProps } from 'react';

import { ariaState } from './accessibility-state';
import { bareClasses, cn } from './class-names';
import { useLayoutFontScale } from './font-scale';
import { TYPOGRAPHY_TOKENS } from './tokens';

/** The cursor is enough to show the focus, as it is on a phone. */
export const TEXT_INPUT_FOCUS_CLASS_NAME = 'focus:border-input!';

export const resolvePlaceholderColorClassName = (className?: string) =>
  cn('accent-tertiary-foreground', className);

/** What both fields look like in their states; a caller's classes come after these. */
const stateClasses = (editable: boolean, isInvalid = false) => [
  TEXT_INPUT_FOCUS_CLASS_NAME,
  'web:outline-none',
  !editable && 'opacity-disabled',
  isInvalid && 'border-destructive! focus:border-destructive!',
];

type KitInputProps = ComponentProps<typeof KitInput>;

export type InputProps = Omit<
  KitInputProps,
  'isDisabled' | 'placeholderColorClassName' | 'variant'
> & {
  /** "bare" has neither a box nor a height of its own, for a field inside something drawn. */
  variant?: 'primary' | 'secondary' | 'bare';
  placeholderTextColorClassName?: string;
  /**
   * "submit" where the return key closes something. Pressed once more when the field has gone, it would
   * take the focus from it, which closes the app on Android 9 and older (react/react-native#57423).
   */
  submitBehavior?: KitInputProps['submitBehavior'];
};

const INPUT_CLASS_NAME =
  'border-input! text-foreground! rounded-control! flex-row! items-center! h-10! sm:h-9! min-h-0! w-full! min-w-0! border! px-3! py-1! text-base-meta! android:[elevation:0]!';

const SURFACE = {
  primary: 'bg-surface-field!',
  secondary: 'bg-muted-surface!',
  bare: 'bg-transparent!',
} as const;

/** These come after the classes for what is invalid: the row around shows that. */
const BARE_CLASS_NAME = 'rounded-none! border-0! p-0!';

export function Input({
  variant = 'primary',
  editable = true,
  placeholderTextColorClassName,
  className,
  accessibilityState,
  isInvalid,
  ...props
}: InputProps) {
  return (
    <KitInput
      {...ariaState({ ...accessibilityState, disabled: !editable })}
      {...{ 'aria-invalid': isInvalid }}
      background={null}
      className={cn(
        INPUT_CLASS_NAME,
        SURFACE[variant],
        stateClasses(editable, isInvalid),
        variant === 'bare' && BARE_CLASS_NAME,
        className,
      )}
      editable={editable}
      isDisabled={!editable}
      isInvalid={isInvalid}
      placeholderColorClassName={resolvePlaceholderColorClassName(placeholderTextColorClassName)}
      variant={variant === 'secondary' ? 'secondary' : 'primary'}
      {...props}
    />
  );
}

export type TextareaProps = Omit<InputProps, 'variant'> & {
  variant?: 'primary' | 'bare';
  /** "fixed" takes its height from `numberOfLines`, "content" from the text. */
  heightMode?: 'fixed' | 'content';
};

const TEXTAREA_CLASS_NAME =
  'text-foreground! border-input! bg-background! rounded-control! flex-row! min-h-16! w-full! border! px-3! py-2! text-base! md:text-sm! android:[elevation:0]! web:resize-none';

const LINE_HEIGHT = TYPOGRAPHY_TOKENS.base.lineHeight;
/** Padding and border above and below the lines. */
const VERTICAL_FRAME = 18;

export function Textarea({
  variant = 'primary',
  heightMode = 'fixed',
  multiline = true,
  numberOfLines = 8,
  scrollEnabled,
  editable = true,
  placeholderTextColorClassName,
  className,
  style,
  accessibilityState,
  isInvalid,
  ...props
}: TextareaProps) {
  const { fontScale } = useLayoutFontScale();
  const growsWithText = heightMode === 'content';
  const hasOwnHeight = bareClasses(className).some((name) => name.startsWith('h-'));
  const lines = { height: numberOfLines * LINE_HEIGHT * fontScale + VERTICAL_FRAME };
  return (
    <KitTextArea
      {...ariaState({ ...accessibilityState, disabled: !editable })}
      {...{ 'aria-invalid': isInvalid }}
      background={null}
      className={cn(
        TEXTAREA_CLASS_NAME,
        stateClasses(editable, isInvalid),
        variant === 'bare' && [SURFACE.bare, BARE_CLASS_NAME],
        className,
        growsWithText && 'h-auto! web:field-sizing-content',
      )}
      editable={editable}
      isDisabled={!editable}
      isInvalid={isInvalid}
      multiline={growsWithText || multiline}
      numberOfLines={growsWithText ? undefined : numberOfLines}
      scrollEnabled={growsWithText || scrollEnabled}
      placeholderColorClassName={resolvePlaceholderColorClassName(placeholderTextColorClassName)}
      style={growsWithText || hasOwnHeight ? style : [lines, style]}
      variant="primary"
      {...props}
    />
  );
}
