/*
 * Shows the same placeholder row alone and twice inside a pulse group, then two blocks, one with
 * the shimmer variant and one with none.
 */
import { View } from 'react-native';

import { Separator } from '@/components/ui/separator';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { State } from './state-section';

/**
 * Sets no variant and no group of its own, so the same row serves both samples and only what
 * surrounds it differs.
 */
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
        <Skeleton className="h-16 rounded-card-compact" variant="shimmer" />
        <Skeleton className="h-16 rounded-card-compact" variant="none" />
      </State>
    </>
  );
}
