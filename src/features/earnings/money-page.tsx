import type { ReactNode } from 'react';

import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { Page } from '@/navigation/page';
import { useOwnPath } from '@/navigation/route-params';

type MoneyPageProps = { title: string; trailing?: ReactNode; children: ReactNode };

export function MoneyPage({ title, trailing, children }: MoneyPageProps) {
  useAuthenticatedRoute(useOwnPath());
  return (
    <Page className="bg-surface-grouped" title={title} trailing={trailing}>
      {children}
    </Page>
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
    <Panel className="gap-3">
      <Skeleton className="h-4 w-1/2" />
      <Skeleton className="h-8 w-3/4" />
      <Skeleton className="h-4 w-2/3" />
    </Panel>
  </SkeletonPulseGroup>
);
