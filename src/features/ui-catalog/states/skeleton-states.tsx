import { View } from 'react-native';

import { Separator } from '../../separator';
import { Skeleton, SkeletonPulseGroup } from '../../skeleton';
import { State } from './state-section';

function Row() {
  return (
    <View className="flex-row items-center gap-3">
      <Skeleton className="size-12 rounded-full" />
      <View className="flex-1 gap-2">
        <Skeleton className="h-3" />
        <Skeleton className="h-3 w-1/2" />
      </View>
    </View>
  );
}

export function SkeletonStates() {
  return (
    <>
      <State name="Each pulses by itself">
        <Row />
      </State>
      <State name="A group pulses as one">
        <SkeletonPulseGroup className="gap-3">
          <Row />
          <Separator />
          <Row />
        </SkeletonPulseGroup>
      </State>
      <State name="Shimmer, and at rest">
        <Skeleton className="rounded-card-compact h-16" variant="shimmer" />
        <Skeleton className="rounded-card-compact h-16" variant="none" />
      </State>
    </>
  );
}
