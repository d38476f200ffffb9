import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { useGoBack } from '@/navigation/go-back';

/** A page of the creator programme: the way back, and under it what scrolls. */
export function CreatorPage({ children }: { children: ReactNode }) {
  const insets = useSafeAreaInsets();
  const goBack = useGoBack();
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: insets.top }}>
      <AppBar>
        <BackAction onPress={goBack} />
      </AppBar>
      <ScrollView
        contentContainerClassName="w-full max-w-reading grow items-center self-center px-6 pt-6"
        contentContainerStyle={{ paddingBottom: insets.bottom + 32 }}
        showsVerticalScrollIndicator={false}
      >
        {children}
      </ScrollView>
    </View>
  );
}
