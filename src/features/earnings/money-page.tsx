import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { TitleBar } from '@/components/ui/title-bar';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { SectionCard } from '@/features/orders/section-card';
import { useGoBack } from '@/navigation/go-back';
import { useOwnPath } from '@/navigation/route-params';

type MoneyPageProps = { title: string; trailing?: ReactNode; children: ReactNode };

export function MoneyPage({ title, trailing, children }: MoneyPageProps) {
  useAuthenticatedRoute(useOwnPath());
  const { top } = useSafeAreaInsets();
  return (
    <View className="flex-1 bg-surface-grouped" style={{ paddingTop: top }}>
      <TitleBar onBack={useGoBack()} title={title} trailing={trailing} />
      {children}
    </View>
  );
}

export const CardTitle = ({ children }: { children: string }) => (
  <Typography className="text-sm" role="heading" weight="bold">
    {children}
  </Typography>
);

/** Stands for the first card of a page that loads. */
export const CardSkeleton = () => (
  <SkeletonPulseGroup className="px-page-gutter pt-3">
    <SectionCard className="gap-3">
      <Skeleton className="h-4 w-1/2" />
      <Skeleton className="h-8 w-3/4" />
      <Skeleton className="h-4 w-2/3" />
    </SectionCard>
  </SkeletonPulseGroup>
);
