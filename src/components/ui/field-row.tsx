import { useLingui } from '@lingui/react';
import { XCircleIcon } from 'phosphor-react-native/src/icons/XCircle';
import { type ReactNode, useState } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from './class-names';
import { Icon } from './icon';
import { Input, type InputProps } from './input';

export type FieldRowProps = Omit<InputProps, 'value' | 'onChangeText'> & {
  value: string;
  onChangeText: (text: string) => void;
  /** Stands before the text, with a line between them. */
  leading?: ReactNode;
  /** Whether a button that empties the field shows while it has the focus. */
  showClearButton?: boolean;
  containerClassName?: string;
};

/** A text field that shares its box with other controls. */
export function FieldRow({
  value,
  onChangeText,
  onFocus,
  onBlur,
  leading,
  showClearButton = true,
  containerClassName,
  ...props
}: FieldRowProps) {
  const { _ } = useLingui();
  const [hasFocus, setHasFocus] = useState(false);
  const [isClearing, setIsClearing] = useState(false);
  return (
    <View
      className={cn(
        'h-12 flex-row items-center rounded-lg bg-surface-field px-3.5',
        containerClassName,
      )}
    >
      {leading && (
        <>
          {leading}
          <View className="mx-2 h-5 w-px bg-border" />
        </>
      )}
      <Input
        className="h-full! w-auto! flex-1!"
        onBlur={(event) => {
          setHasFocus(false);
          onBlur?.(event);
        }}
        onChangeText={onChangeText}
        onFocus={(event) => {
          setHasFocus(true);
          onFocus?.(event);
        }}
        placeholderTextColorClassName="accent-foreground/25"
        value={value}
        variant="bare"
        {...props}
      />
      {showClearButton && value !== '' && (hasFocus || isClearing) && (
        <View
          // The press takes the focus from the field, and must still reach its end.
          onStartShouldSetResponderCapture={() => {
            setIsClearing(true);
            return false;
          }}
        >
          <Pressable
            accessibilityLabel={_('qJPjL1' /* Clear */)}
            className="ml-1 size-5 items-center justify-center"
            hitSlop={14}
            onPress={() => onChangeText('')}
            // The browser reports the press itself only after its end.
            onPressOut={() => setTimeout(() => setIsClearing(false))}
            role="button"
          >
            <Icon as={XCircleIcon} className="text-icon-secondary" size={16} weight="regular" />
          </Pressable>
        </View>
      )}
    </View>
  );
}
