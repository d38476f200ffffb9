import { useNavigation, useRouter } from 'expo-router';

import { useNavigateWhenFocused } from './navigate-when-focused';

/** Leaves this screen. A second tap while it slides away does not take the next one along. */
export function useGoBack(): () => void {
  const router = useRouter();
  const screen = useNavigation();
  return () => {
    if (screen.isFocused()) router.back();
  };
}

/** The same after a wait, such as a save: a covered screen is left once the user is back on it. */
export function useGoBackWhenFocused(): () => void {
  const goBack = useGoBack();
  const whenFocused = useNavigateWhenFocused();
  return () => whenFocused(goBack);
}
