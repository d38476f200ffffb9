import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { Page } from '@/navigation/page';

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
  const { bottom } = useSafeAreaInsets();
  return (
    <Page className={cn('bg-surface-grouped', className)} testID={testID} title={title}>
      <ScrollView
        contentContainerClassName="grow px-page-gutter pt-2"
        contentContainerStyle={{ paddingBottom: bottom + 32 }}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
      >
        {children}
      </ScrollView>
    </Page>
  );
}
