/*
 * Shows the components that tell a user about progress, waiting and outcomes: progress bars,
 * spinners, skeletons and alerts. All of it is drawn from fixed values with no state, so the bars
 * stay where they are and the loading samples never finish.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Alert, AlertDescription, AlertTitle } from '@/components/ui/alert';
import { Progress } from '@/components/ui/progress';
import { Separator } from '@/components/ui/separator';
import { Skeleton } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

export function FeedbackSection() {
  const { _ } = useLingui();
  // Each number serves as key, caption and bar value, so 25 reads "25%" above a bar set to 25; the
  // numbers must therefore differ. The spinner sizes are used in the same way, and as const keeps
  // them as exact literals instead of plain strings, which is what lets them pass as a size. The
  // skeletons show the default look next to the shimmer variant.
  return (
    <>
      {[25, 60, 100].map((value) => (
        <View key={value} className="gap-1">
          <Typography color="muted" type="body-xs">
            {value}%
          </Typography>
          <Progress value={value} />
        </View>
      ))}
      <Separator />
      <View className="flex-row justify-around">
        {(['sm', 'md', 'lg'] as const).map((size) => (
          <View key={size} className="items-center justify-end gap-1">
            <Spinner size={size} />
            <Typography color="muted" type="body-xs">
              {size}
            </Typography>
          </View>
        ))}
      </View>
      <Separator />
      <View className="gap-3">
        <View className="flex-row items-center gap-3">
          <Skeleton className="size-12 rounded-full" />
          <View className="flex-1 gap-2">
            <Skeleton className="h-3 w-2/3" />
            <Skeleton className="h-3 w-1/2" />
          </View>
        </View>
        <Skeleton className="h-20 w-full rounded-xl" variant="shimmer" />
      </View>
      <Alert>
        <AlertTitle>{_('88omA-' /* Default Alert */)}</AlertTitle>
        <AlertDescription>{_('yD1ZAM' /* Something worth knowing */)}</AlertDescription>
      </Alert>
      <Alert variant="destructive">
        <AlertTitle>{_('IPPPfA' /* Something went wrong */)}</AlertTitle>
        <AlertDescription>{_('Hvzmo-' /* What is wrong, and what to do */)}</AlertDescription>
      </Alert>
    </>
  );
}
