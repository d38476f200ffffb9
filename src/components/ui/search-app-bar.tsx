import { useLingui } from '@lingui/react';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { XCircleIcon } from 'phosphor-react-native/src/icons/XCircle';
import type { Ref } from 'react';
import { Pressable, type TextInput, View } from 'react-native';

import { AppBar } from './app-bar';
import { BackAction } from './back-action';
import { Icon } from './icon';
import { Input } from './input';
import { Typography } from './typography';

type SearchAppBarProps = {
  /** Reaches the text field, so that a screen can focus it. */
  ref?: Ref<TextInput>;
  value: string;
  placeholder: string;
  inputAccessibilityLabel?: string;
  autoFocus?: boolean;
  testID: string;
  onBack: () => void;
  onChangeText: (text: string) => void;
  onSubmit: (text: string) => void;
  onClear: () => void;
};

export function SearchAppBar({
  ref,
  value,
  placeholder,
  inputAccessibilityLabel = placeholder,
  autoFocus = true,
  testID,
  onBack,
  onChangeText,
  onSubmit,
  onClear,
}: SearchAppBarProps) {
  const { _ } = useLingui();
  const search = _('r6acDk' /* Search */);
  return (
    <AppBar className="gap-1" testID={`${testID}-app-bar`}>
      <BackAction onPress={onBack} />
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
          blurOnSubmit={false}
          className="h-auto! min-w-0! flex-1! border-0! bg-transparent! px-0! web:outline-none"
          cursorColorClassName="accent-control-brand"
          onChangeText={onChangeText}
          onSubmitEditing={({ nativeEvent }) => onSubmit(nativeEvent.text)}
          placeholder={placeholder}
          returnKeyType="search"
          role="searchbox"
          selectionColorClassName="accent-control-brand"
          spellCheck={false}
          submitBehavior="submit"
          testID={`${testID}-input`}
          value={value}
        />
        {value.length > 0 && (
          <Pressable
            accessibilityLabel={_('qJPjL1' /* Clear */)}
            className="-mr-2 size-10 items-center justify-center rounded-full active:opacity-pressed"
            hitSlop={4}
            onPress={onClear}
            role="button"
          >
            <Icon as={XCircleIcon} className="text-muted-foreground" weight="fill" />
          </Pressable>
        )}
      </View>
      <Pressable
        accessibilityLabel={search}
        className="min-h-12 min-w-12 items-center justify-center active:opacity-pressed"
        onPress={() => onSubmit(value)}
        role="button"
      >
        <Typography className="text-sm text-content-brand" weight="semibold">
          {search}
        </Typography>
      </Pressable>
    </AppBar>
  );
}
