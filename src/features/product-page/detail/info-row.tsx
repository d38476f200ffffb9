import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import type { ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

type InfoRowProps = {
  icon?: IconGlyph;
  children: ReactNode;
  /** What the row opens; without it there is no caret. */
  onPress?: () => void;
};

/** One line of what there is to know about a product. */
export function InfoRow({ icon, children, onPress }: InfoRowProps) {
  const content = (
    <>
      {icon && <Icon as={icon} className="text-muted-foreground" size={18} />}
      <View className="flex-1 flex-row flex-wrap items-center gap-x-2 gap-y-1">{children}</View>
    </>
  );
  const row = 'min-h-12 flex-row items-center gap-2.5 px-4 py-2';
  if (!onPress) return <View className={row}>{content}</View>;
  return (
    <Pressable className={`${row} active:bg-surface-pressed`} onPress={onPress} role="button">
      {content}
      <Icon as={CaretRightIcon} className="text-tertiary-foreground" size={16} />
    </Pressable>
  );
}

export const InfoText = ({ children, muted = false }: { children: string; muted?: boolean }) => (
  <Typography className="text-sm" color={muted ? 'muted' : undefined}>
    {children}
  </Typography>
);

export const InfoRule = () => <View className="h-3 w-px bg-border" />;

/** Sets the blocks of the page apart. */
export const SectionDivider = () => <View className="h-2.5 bg-muted-surface/60" />;
