import '../bare.css';

import { BottomSheetModalProvider } from '@gorhom/bottom-sheet';
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { Stack } from 'expo-router';
// eslint-disable-next-line no-restricted-imports -- nothing of the app belongs here
import { HeroUINativeProvider } from 'heroui-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

const queryClient = new QueryClient();

/** The libraries that every screen of the app stands on, and nothing of the app itself. */
export default function BareLayout() {
  return (
    <QueryClientProvider client={queryClient}>
      <GestureHandlerRootView className="flex-1">
        <HeroUINativeProvider>
          <BottomSheetModalProvider>
            <Stack />
          </BottomSheetModalProvider>
        </HeroUINativeProvider>
      </GestureHandlerRootView>
    </QueryClientProvider>
  );
}
