import { ArrowsLeftRightIcon } from 'phosphor-react-native/src/icons/ArrowsLeftRight';
import { Pressable } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

/** Leads from a code to a password, and back. */
export function SwitchMethodLink({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable
      className="my-1 min-h-12 flex-row items-center gap-1.5 self-start pr-4 active:opacity-pressed"
      onPress={onPress}
      role="link"
    >
      <Icon as={ArrowsLeftRightIcon} className="text-muted-foreground" size={16} />
      <Typography className="text-sm text-muted-foreground">{label}</Typography>
    </Pressable>
  );
}
