import { Button as KitButton, useButton } from 'heroui-native/button';
import { Children, createContext, type ReactNode, useContext } from 'react';
import { type PressableProps, type Role, Text, type TextProps, View } from 'react-native';

import { ariaState } from './accessibility-state';
import { bareClasses, cn, hasCornerClass } from './class-names';
import { useControlLabelFontScaleCeiling } from './font-scale';
import {
  type ControlForeground,
  controlForeground,
  ControlForegroundProvider,
} from './parts/control-foreground';
import { Spinner } from './spinner';
import { textContent } from './text-content';
import { MINIMUM_TOUCH_TARGET, MOTION_TOKENS, TYPOGRAPHY_TOKENS } from './tokens';

const QUIET_FOREGROUND = controlForeground(
  'text-secondary-foreground',
  'text-secondary-foreground!',
);

/** The colour of labels, icons and spinners. */
export const BUTTON_FOREGROUND = {
  default: controlForeground('text-on-action-neutral', 'text-on-action-neutral!'),
  brand: controlForeground('text-control-on-brand', 'text-control-on-brand!'),
  /** The deeper brand colour, for buying. */
  primary: controlForeground('text-primary-foreground', 'text-primary-foreground!'),
  destructive: controlForeground('text-destructive-foreground', 'text-destructive-foreground!'),
  outline: QUIET_FOREGROUND,
  secondary: QUIET_FOREGROUND,
  ghost: QUIET_FOREGROUND,
  link: QUIET_FOREGROUND,
  neutral: controlForeground('text-on-action-neutral', 'text-on-action-neutral!'),
  inverse: controlForeground('text-on-action-inverse', 'text-on-action-inverse!'),
} as const;

export type ButtonVariant = keyof typeof BUTTON_FOREGROUND;

export const KIT_BUTTON_VARIANT = {
  default: 'tertiary',
  brand: 'primary',
  primary: 'tertiary',
  destructive: 'danger',
  outline: 'outline',
  secondary: 'tertiary',
  ghost: 'ghost',
  link: 'ghost',
  neutral: 'tertiary',
  inverse: 'tertiary',
} as const satisfies Record<ButtonVariant, string>;

/** Surfaces that the kit does not know. */
export const BUTTON_SURFACE_CLASS_NAME: Partial<Record<ButtonVariant, string>> = {
  default: 'bg-action-neutral!',
  neutral: 'bg-action-neutral!',
  primary: 'bg-primary!',
  inverse: 'bg-action-inverse!',
};

const FILLED: readonly ButtonVariant[] = [
  'default',
  'brand',
  'primary',
  'destructive',
  'neutral',
  'inverse',
];

/** A filled button would be unreadable if it only faded. */
const DISABLED_FOREGROUND = controlForeground('text-muted-foreground', 'text-muted-foreground!');

const KIT_SIZE = { default: 'md', sm: 'sm', lg: 'lg', icon: 'md' } as const;

export type ButtonSize = keyof typeof KIT_SIZE;

/** The kit's heights, from which a button grows when its label needs a second line. */
const LEAST_HEIGHT = {
  default: 'h-auto min-h-12 py-2',
  sm: 'h-auto min-h-10 py-1.5',
  lg: 'h-auto min-h-14 py-2.5',
  icon: '',
} as const satisfies Record<ButtonSize, string>;

/** Sizes of labels before they grow with the phone's font size, by the kit's size names. */
export const BUTTON_LABEL_BASE_FONT_SIZE = {
  sm: TYPOGRAPHY_TOKENS.sm.fontSize,
  md: TYPOGRAPHY_TOKENS.base.fontSize,
  lg: TYPOGRAPHY_TOKENS.lg.fontSize,
} as const;
export const CHIP_LABEL_BASE_FONT_SIZE = {
  sm: TYPOGRAPHY_TOKENS.xs.fontSize,
  md: TYPOGRAPHY_TOKENS.sm.fontSize,
  lg: TYPOGRAPHY_TOKENS.base.fontSize,
} as const;
export const TABS_LABEL_BASE_FONT_SIZE = TYPOGRAPHY_TOKENS.base.fontSize;

/** The small size is 40 high. */
const SMALL_HIT_SLOP = (MINIMUM_TOUCH_TARGET - 40) / 2;

const PRESS_ANIMATION = { scale: { timingConfig: { duration: MOTION_TOKENS.pressOut } } };

/** In bars, sheets and dialogs, buttons are pills. */
export const PillButtonsContext = createContext(false);

const LabelColorContext = createContext<string | undefined>(undefined);

export type ButtonProps = Omit<PressableProps, 'children' | 'disabled' | 'role'> & {
  variant?: ButtonVariant;
  size?: ButtonSize;
  disabled?: boolean;
  /**
   * Busy: a spinner takes the place of the content, and presses do nothing. The button keeps its
   * size and its name. It is dimmed only if it is disabled as well.
   */
  pending?: boolean;
  role?: Role;
  /** Replaces the variant's colour for the label, icons and spinners. */
  foreground?: ControlForeground;
  /** Its name is made of the words in here; those that a component of its own draws are not found. */
  children?: ReactNode;
  ref?: React.Ref<View>;
};

function ButtonRoot({
  variant = 'default',
  size = 'default',
  disabled = false,
  pending = false,
  role = 'button',
  foreground,
  className,
  accessibilityState,
  children,
  ...props
}: ButtonProps) {
  const isPill = useContext(PillButtonsContext);
  const ownClasses = bareClasses(className);
  const hasOwnColors =
    foreground !== undefined || ownClasses.some((name) => name.startsWith('bg-'));
  const isMuted = disabled && !hasOwnColors && FILLED.includes(variant);
  const surface = isMuted ? 'bg-muted-surface!' : BUTTON_SURFACE_CLASS_NAME[variant];
  const colors = foreground ?? (isMuted ? DISABLED_FOREGROUND : BUTTON_FOREGROUND[variant]);
  const isRound =
    size === 'icon' ||
    ownClasses.includes('rounded-full') ||
    (isPill && !hasCornerClass(className));
  const hasHeight = ownClasses.some((name) => /^(h|size)-/.test(name));
  /** Some buttons fade less than others. */
  const hasOpacity = /(^|\s)opacity-/.test(className ?? '');
  const hasBorder = ownClasses.some((name) => name.startsWith('border'));
  const content = isText(children) ? <ButtonLabel>{children}</ButtonLabel> : children;
  return (
    <ControlForegroundProvider value={colors}>
      <LabelColorContext value={foreground || surface ? colors.importantClassName : undefined}>
        <KitButton
          {...ariaState({ busy: pending, ...accessibilityState, disabled: disabled || pending })}
          // Always, and not only while a spinner hides the words: Android goes on reading "busy" until
          // another description takes its place.
          accessibilityLabel={textContent(children)}
          animation={PRESS_ANIMATION}
          className={cn(
            isRound ? 'rounded-full!' : 'rounded-control!',
            'active:opacity-pressed!',
            disabled && !hasOpacity && (isMuted ? 'opacity-100!' : 'opacity-disabled!'),
            surface,
            !hasHeight && LEAST_HEIGHT[size],
            // On the dark theme's cards the normal border cannot be seen.
            variant === 'outline' && !hasBorder && 'dark:border-input',
            className,
          )}
          feedbackVariant="scale"
          hitSlop={size === 'sm' ? SMALL_HIT_SLOP : undefined}
          isDisabled={disabled}
          isIconOnly={size === 'icon'}
          role={role}
          size={KIT_SIZE[size]}
          variant={KIT_BUTTON_VARIANT[variant]}
          {...props}
          {...(pending && { disabled: true })}
        >
          {pending ? <Busy size={size}>{content}</Busy> : content}
        </KitButton>
      </LabelColorContext>
    </ControlForegroundProvider>
  );
}

const GAP = { default: 'gap-2', sm: 'gap-1.5', lg: 'gap-2.5', icon: 'gap-2' } as const;

/** The content goes on taking its room. */
function Busy({ size, children }: { size: ButtonSize; children: ReactNode }) {
  return (
    <>
      <View className={cn('shrink flex-row items-center justify-center opacity-0', GAP[size])}>
        {children}
      </View>
      <View className="absolute inset-0 items-center justify-center">
        <Spinner size="sm" />
      </View>
    </>
  );
}

/** `Buy {count}` arrives as a list of texts and numbers. */
function isText(children: ReactNode): boolean {
  const parts = Children.toArray(children);
  return parts.length > 0 && parts.every((part) => typeof part !== 'object');
}

export type ButtonLabelProps = TextProps;

export function ButtonLabel({ className, maxFontSizeMultiplier, ...props }: ButtonLabelProps) {
  const { size, variant } = useButton();
  const ceiling = useControlLabelFontScaleCeiling(className, BUTTON_LABEL_BASE_FONT_SIZE[size]);
  return (
    <Text
      className={cn(
        `hero-text button__label button__label--variant-${variant} button__label--size-${size}`,
        'shrink text-center font-semibold',
        useContext(LabelColorContext),
        className,
      )}
      maxFontSizeMultiplier={maxFontSizeMultiplier ?? ceiling}
      {...props}
    />
  );
}

export const Button = Object.assign(ButtonRoot, {
  Label: ButtonLabel,
  Background: KitButton.Background,
});
