import { useLingui } from '@lingui/react';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { XCircleIcon } from 'phosphor-react-native/src/icons/XCircle';
import type { Ref } from 'react';
import { Pressable, type TextInput, View } from 'react-native';

import { Icon } from './icon';
import { Input } from './input';

export type SearchFieldProps = {
  /** Reaches the text field, so that a screen can focus it. */
  ref?: Ref<TextInput>;
  value: string;
  placeholder: string;
  inputAccessibilityLabel?: string;
  autoFocus?: boolean;
  editable?: boolean;
  testID: string;
  onChangeText: (text: string) => void;
  /** Without it, each letter searches, and the keyboard's own button only closes it. */
  onSubmit?: (text: string) => void;
  onClear: () => void;
  clearLabel?: string;
};

/** The pill in an app bar that takes what somebody looks for. */
export function SearchField({
  ref,
  value,
  placeholder,
  inputAccessibilityLabel = placeholder,
  autoFocus = false,
  editable,
  testID,
  onChangeText,
  onSubmit,
  onClear,
  clearLabel,
}: SearchFieldProps) {
  const { _ } = useLingui();
  return (
    <View
      className="min-h-12 flex-1 flex-row items-center gap-2 rounded-full bg-surface-control px-4"
      testID={`${testID}-field`}
    >
      <Icon
        as={MagnifyingGlassIcon}
        className="text-muted-foreground"
        testID={`${testID}-leading-icon`}
      />
      <Input
        ref={ref}
        accessibilityLabel={inputAccessibilityLabel}
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus={autoFocus}
        // A blank text starts no search, so the keyboard stays for another one.
        blurOnSubmit={!onSubmit}
        className="h-auto! min-w-0! flex-1! border-0! bg-transparent! px-0! web:outline-none"
        cursorColorClassName="accent-control-brand"
        editable={editable}
        onChangeText={onChangeText}
        onSubmitEditing={({ nativeEvent }) => onSubmit?.(nativeEvent.text)}
        placeholder={placeholder}
        returnKeyType="search"
        role="searchbox"
        selectionColorClassName="accent-control-brand"
        spellCheck={false}
        submitBehavior={onSubmit ? 'submit' : 'blurAndSubmit'}
        testID={`${testID}-input`}
        value={value}
      />
      {value.length > 0 && (
        <Pressable
          accessibilityLabel={clearLabel ?? _('qJPjL1' /* Clear */)}
          className="-mr-2 size-10 items-center justify-center rounded-full active:opacity-pressed"
          hitSlop={8}
          onPress={onClear}
          role="button"
        >
          <Icon as={XCircleIcon} className="text-muted-foreground" weight="fill" />
        </Pressable>
      )}
    </View>
  );
}
