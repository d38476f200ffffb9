import { View } from 'react-native';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { BottomBar } from '@/components/ui/bottom-bar';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { RailStep } from '@/components/ui/step-rail';
import { useGoBack } from '@/navigation/go-back';

const DOT = 'size-2.5 bg-secondary';

/** An order's page while it loads; the way back works already. */
export function DetailSkeleton({ insetTop }: { insetTop: number }) {
  const goBack = useGoBack();
  return (
    <View className="flex-1 bg-surface-grouped" style={{ paddingTop: insetTop }}>
      <AppBar>
        <BackAction onPress={goBack} />
      </AppBar>
      {/* The title lies beside the way back, and must not take its presses. */}
      <SkeletonPulseGroup className="flex-1" pointerEvents="none" style={{ marginTop: -38 }}>
        <View className="items-center gap-4 pb-5">
          <Skeleton className="h-6 w-24" />
          <Skeleton className="h-3 w-48" />
        </View>
        <View className="flex-1 gap-row-gap overflow-hidden px-page-gutter">
          <Panel>
            <RailStep className="pb-5" dotClassName={DOT}>
              <TwoBars />
            </RailStep>
            <RailStep dotClassName={DOT} isLast>
              <TwoBars />
            </RailStep>
          </Panel>
          <Panel className="gap-4">
            <View className="flex-row items-center gap-2">
              <Skeleton className="size-6 rounded-full" />
              <Skeleton className="h-4 w-24" />
            </View>
            {[0, 1].map((item) => (
              <View key={item} className="flex-row gap-3">
                <Skeleton className="size-20 rounded-card-tight" />
                <View className="flex-1 gap-2">
                  <Skeleton className="h-4 w-4/5" />
                  <Skeleton className="h-3 w-2/5" />
                  <View className="mt-auto flex-row justify-between">
                    <Skeleton className="h-4 w-16" />
                    <Skeleton className="h-4 w-6" />
                  </View>
                </View>
              </View>
            ))}
            <View className="flex-row justify-between">
              <Skeleton className="h-4 w-12" />
              <Skeleton className="h-6 w-24" />
            </View>
            <View className="flex-row justify-between">
              <Skeleton className="h-4 w-16" />
              <Skeleton className="h-4 w-40" />
            </View>
            <Skeleton className="h-3 w-28 self-center" />
          </Panel>
        </View>
        <BottomBar className="gap-2">
          <Skeleton className="my-1 size-10" />
          <Skeleton className="ml-auto h-10 w-24 rounded-full" />
          <Skeleton className="h-10 w-24 rounded-full" />
        </BottomBar>
      </SkeletonPulseGroup>
    </View>
  );
}

const TwoBars = () => (
  <View className="gap-2 py-0.5">
    <Skeleton className="h-4 w-3/5" />
    <Skeleton className="h-3 w-2/5" />
  </View>
);
