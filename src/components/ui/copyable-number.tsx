/*
 * Shows a text and a small copy icon as one button; the copying itself is left to the owner's
 * `onCopy`.
 */
import { CopyIcon } from 'phosphor-react-native/src/icons/Copy';
import { Pressable } from 'react-native';

import { cn } from './class-names';
import { Icon } from './icon';
import { Typography, type TypographyProps } from './typography';

/**
 * These props style the text and not the button around it, whose classes are fixed.
 */
type CopyableNumberProps = Pick<TypographyProps, 'align' | 'className' | 'numberOfLines'> & {
  onCopy: () => void;
  /**
   * Required, since the room around the number differs from place to place and the row has no
   * least height.
   */
  hitSlop: number;
  children: string;
};

/** The number of an order or a parcel, which a press copies. */
export const CopyableNumber = ({
  onCopy,
  hitSlop,
  className,
  children,
  ...text
}: CopyableNumberProps) => (
  <Pressable
    className="max-w-full flex-row items-center gap-1 active:opacity-pressed"
    hitSlop={hitSlop}
    onPress={onCopy}
    role="button"
  >
    <Typography className={cn('min-w-0 shrink', className)} {...text}>
      {children}
    </Typography>
    <Icon as={CopyIcon} className="text-icon-secondary" size={12} />
  </Pressable>
);
