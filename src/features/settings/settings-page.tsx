import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { TitleBar } from '@/components/ui/title-bar';
import { useGoBack } from '@/navigation/go-back';

type SettingsPageProps = {
  title: string;
  testID?: string;
  /** The ground that the cards lie on. */
  className?: string;
  children: ReactNode;
};

export const SETTINGS_CARD = 'overflow-hidden rounded-card-compact border border-border bg-card';

/** A page of the settings: its title, and below it what scrolls. */
export function SettingsPage({ title, testID, className, children }: SettingsPageProps) {
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    <View
      className={cn('flex-1 bg-surface-grouped', className)}
      style={{ paddingTop: top }}
      testID={testID}
    >
      <TitleBar onBack={goBack} title={title} />
      <ScrollView
        contentContainerClassName="grow px-page-gutter pt-2"
        contentContainerStyle={{ paddingBottom: bottom + 32 }}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
      >
        <DoubleTapShield className="grow">{children}</DoubleTapShield>
      </ScrollView>
    </View>
  );
}
