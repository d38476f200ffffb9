/*
 * Draws the row that expands or collapses a card. It holds no state: the caret points up while
 * isExpanded is true and down otherwise, and the parent has to flip the flag and pass the matching
 * text.
 */
import { CaretDownIcon } from 'phosphor-react-native/src/icons/CaretDown';
import { CaretUpIcon } from 'phosphor-react-native/src/icons/CaretUp';
import { Pressable } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

type ExpandToggleProps = {
  isExpanded: boolean;
  /**
   * Carries no value, so the parent works out the next state from the one it holds.
   */
  onToggle: () => void;
  /** What a press does now. */
  children: string;
};

/** Closes a card that shows only a part of what it has. */
export const ExpandToggle = ({ isExpanded, onToggle, children }: ExpandToggleProps) => (
  <Pressable
    aria-expanded={isExpanded}
    className="-mb-3 min-h-12 flex-row items-center justify-center gap-1 active:opacity-pressed"
    onPress={onToggle}
    role="button"
  >
    <Typography className="text-xs" color="muted">
      {children}
    </Typography>
    <Icon as={isExpanded ? CaretUpIcon : CaretDownIcon} className="text-icon-secondary" size={12} />
  </Pressable>
);
