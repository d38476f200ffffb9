import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';

/** Closes a sheet from above its corner, for sheets that need their first row for the product. */
export function FloatingClose({ onPress }: { onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <View className="items-end p-3" pointerEvents="box-none">
      <Pressable
        accessibilityLabel={_('GS2Ofk' /* Close */)}
        className="size-8 items-center justify-center rounded-full bg-media-scrim active:opacity-pressed"
        hitSlop={8}
        onPress={onPress}
        role="button"
      >
        <Icon as={XIcon} className="text-media-foreground" size={16} weight="bold" />
      </Pressable>
    </View>
  );
}
