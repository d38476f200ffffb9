import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Input, type InputProps } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';

import { SETTINGS_CARD } from '../settings-page';

type TextLineProps = Pick<
  InputProps,
  'onChangeText' | 'onSubmitEditing' | 'autoCapitalize' | 'autoCorrect'
> & {
  value: string;
  placeholder: string;
  limit: number;
  /** Between the text and its counter. */
  children?: ReactNode;
};

/** The one field of an editor, which can be written in at once. */
export const TextLine = ({ value, placeholder, limit, children, ...props }: TextLineProps) => (
  <View className={cn(SETTINGS_CARD, 'min-h-14 flex-row items-center gap-2 px-4')}>
    <Input
      accessibilityLabel={placeholder}
      autoFocus
      className="h-auto! w-auto! flex-1! py-2! text-base!"
      maxLength={limit}
      placeholder={placeholder}
      returnKeyType="done"
      value={value}
      variant="bare"
      {...props}
    />
    {children}
    <TextCounter length={value.length} limit={limit} />
  </View>
);

export const TextCounter = ({ length, limit }: { length: number; limit: number }) => (
  <Typography align="end" color="muted" type="body-xs">
    {`${length}/${limit}`}
  </Typography>
);
