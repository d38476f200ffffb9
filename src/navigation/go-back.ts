import { useNavigation, useRouter } from 'expo-router';

/** Leaves this screen. A second tap while it slides away does not take the next one along. */
export function useGoBack(): () => void {
  const router = useRouter();
  const screen = useNavigation();
  return () => {
    if (screen.isFocused()) router.back();
  };
}
