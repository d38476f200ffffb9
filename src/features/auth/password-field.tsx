/*
 * A password input with an eye button that switches between hidden and readable text. The choice
 * is local state, so a newly mounted field starts hidden.
 */
import { useLingui } from '@lingui/react';
import { EyeIcon } from 'phosphor-react-native/src/icons/Eye';
import { EyeSlashIcon } from 'phosphor-react-native/src/icons/EyeSlash';
import { useState } from 'react';
import { Pressable } from 'react-native';

import { FieldRow, type FieldRowProps } from '@/components/ui/field-row';
import { Icon } from '@/components/ui/icon';

/**
 * The eye takes the leading place, so callers can't fill it.
 */
type PasswordFieldProps = Omit<FieldRowProps, 'leading'>;

export function PasswordField(props: PasswordFieldProps) {
  const { _ } = useLingui();
  const [isShown, setIsShown] = useState(false);
  const eye = (
    <Pressable
      accessibilityLabel={_('QNAacC' /* Show password */)}
      aria-checked={isShown}
      className="size-8 items-center justify-center"
      hitSlop={8}
      onPress={() => setIsShown((shown) => !shown)}
      role="switch"
    >
      <Icon as={isShown ? EyeIcon : EyeSlashIcon} className="text-icon-secondary" />
    </Pressable>
  );
  // The caller's props come last and win over the defaults, so a screen can pass another
  // returnKeyType. The placeholder doubles as the accessibility label unless the caller gives one.
  return (
    <FieldRow
      accessibilityLabel={props.placeholder}
      autoCapitalize="none"
      autoComplete="password"
      autoCorrect={false}
      leading={eye}
      returnKeyType="done"
      secureTextEntry={!isShown}
      {...props}
    />
  );
}
