import { useNavigation } from 'expo-router/react-navigation';
import { useSyncExternalStore } from 'react';

/**
 * Whether the screen around is in front. Unlike the router's own hook, it also answers for
 * content that a portal shows elsewhere.
 */
export function useScreenFocus(): boolean {
  const navigation = useNavigation();
  const subscribe = (onChange: () => void) => {
    const stops = [
      navigation.addListener('focus', onChange),
      navigation.addListener('blur', onChange),
    ];
    return () => stops.forEach((stop) => stop());
  };
  return useSyncExternalStore(subscribe, navigation.isFocused);
}
