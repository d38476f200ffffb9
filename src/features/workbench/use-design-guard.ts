import { CommonActions, useNavigation, useRoute } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';

import { freeMockupMemory } from '@/features/mockup-renderer/free-memory';
import { useDesignStore } from '@/features/quick-design/design-store';
import { keepEdits, mayLoseEdits } from '@/features/quick-design/open-design';

/**
 * Keeps the edits of the open design, however the workbench is left: a notice can open another part
 * of the app, and the system can end it in the background.
 */
export function useDesignGuard(onKept: () => void): void {
  const navigation = useNavigation();
  const { key: ownKey } = useRoute();
  const tellKept = useEffectEvent(onKept);

  useEffect(
    () =>
      // This event comes before the canvas unmounts, so the design can still be measured and saved.
      navigation.addListener('beforeRemove', (event) => {
        if (!useDesignStore.getState()._isDirty) return;
        if (keepEdits()) return tellKept();
        event.preventDefault();
        void mayLoseEdits().then((isAgreed) => {
          if (!isAgreed) return;
          useDesignStore.getState().reset();
          navigation.dispatch(event.data.action);
        });
      }),
    [navigation],
  );

  useEffect(() => {
    // If the system ends the app now, or somebody else signs in on the next screen, the design is
    // among the drafts. Otherwise nothing changes, and the user is still asked what becomes of it.
    const keepForNow = () => void keepEdits({ isProvisional: true });
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'background') return;
      keepForNow();
      // Android ends the largest apps first, perhaps while the camera takes the next picture.
      void freeMockupMemory();
    });
    const stopListening = navigation.addListener('blur', keepForNow);
    return () => {
      subscription.remove();
      stopListening();
    };
  }, [navigation]);

  // All workbench screens share one store. When another design begins, the covered screen is removed.
  useEffect(
    () =>
      useDesignStore.subscribe(({ _designNumber }, before) => {
        if (_designNumber === before._designNumber || navigation.isFocused()) return;
        navigation.dispatch((state) => {
          const routes = state.routes.filter(({ key }) => key !== ownKey);
          return CommonActions.reset({ ...state, routes, index: routes.length - 1 });
        });
      }),
    [navigation, ownKey],
  );
}
