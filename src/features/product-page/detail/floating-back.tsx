import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import type { ReactNode } from 'react';
import { useSharedValue } from 'react-native-reanimated';

import { ScrollHeader, ScrollHeaderAction } from '@/components/ui/scroll-header';
import { useGoBack } from '@/navigation/go-back';

/** The way out where the page has it, for whoever does not get to see the page. */
export function FloatingBack({ children }: { children?: ReactNode }) {
  const { _ } = useLingui();
  return (
    <ScrollHeader progress={useSharedValue(0)}>
      <ScrollHeaderAction
        accessibilityLabel={_('SmBcVU' /* Back */)}
        icon={CaretLeftIcon}
        onPress={useGoBack()}
      />
      {children}
    </ScrollHeader>
  );
}
