import { type ComponentProps, type ComponentType, lazy, Suspense } from 'react';
import { View } from 'react-native';

import { LateSpinner } from '@/components/ui/late-spinner';
import { loadSkia } from '@/platform/skia';

type DrawnScreens = typeof import('./drawn-screens');
type Props<Name extends keyof DrawnScreens> = ComponentProps<DrawnScreens[Name]> & object;

/** A screen of `drawn-screens.ts`, which is loaded when it is first shown. */
export function drawnScreen<Name extends keyof DrawnScreens>(name: Name) {
  const Screen = lazy(async () => {
    // Whatever imports Skia before it is ready stays broken.
    await loadSkia();
    const screens = await import('./drawn-screens');
    return { default: screens[name] as ComponentType<Props<Name>> };
  });
  function DrawnScreen(props: Props<Name>) {
    return (
      <Suspense fallback={<Loading />}>
        <Screen {...props} />
      </Suspense>
    );
  }
  DrawnScreen.displayName = `drawnScreen(${name})`;
  return DrawnScreen;
}

const Loading = () => (
  <View className="flex-1 items-center justify-center bg-background">
    <LateSpinner />
  </View>
);
