/*
 * Shows one legal document, chosen by the slug of the route. The slug goes to useLegalDoc, whose
 * answer decides between three bodies under the same bar: the text, a skeleton, or an error with a
 * retry. MarkdownContent draws the text and gets two things from here: the ref of the scroll view,
 * to reach headings, and the function that turns the slug of a link into a route.
 * AuthLegalDocRoute differs in that function alone.
 */
import { useLingui } from '@lingui/react';
import { type Href, useRouter } from 'expo-router';
import { useRef } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { LoadError } from '@/components/ui/load-error';
import { Separator } from '@/components/ui/separator';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { queryView } from '@/lib/query-view';
import { useRouteParams } from '@/navigation/route-params';

import { getAuthLegalHref } from '../login-link';
import { useLegalDoc } from './queries';
import { MarkdownContent } from './markdown-content';

/**
 * The slug fills the bracket in the pathname: "privacy-policy" leads to /legal/privacy-policy.
 */
const resolveRootLegalHref = (slug: string): Href => ({
  pathname: '/legal/[slug]',
  params: { slug },
});

type LegalDocScreenProps = {
  /** Where links to other documents lead. */
  resolveLegalHref?: (slug: string) => Href;
};

/**
 * The order of the cases matters: a document that is there is drawn before loading or failure is
 * looked at, so a failed reload in the background does not take the text away. The title stays
 * empty until then, while the way back is there from the start.
 */
export function LegalDocScreen({ resolveLegalHref = resolveRootLegalHref }: LegalDocScreenProps) {
  const { _ } = useLingui();
  const router = useRouter();
  const insets = useSafeAreaInsets();
  const { slug = '' } = useRouteParams();
  const query = useLegalDoc(slug);
  const document = query.data;
  // Shared with MarkdownContent. It is empty until a document is drawn, since the scroll view is
  // mounted only then.
  const scrollView = useRef<ScrollView>(null);
  // Without a slug the query is disabled and would stay pending, so the slug is checked first: an
  // empty one ends in the error view, not in a skeleton that never goes.
  const isLoading = slug !== '' && queryView(query) === 'loading';
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: insets.top }}>
      <AppBar className="gap-1">
        <BackAction onPress={router.back} />
        <Typography
          className="flex-1 text-base text-foreground"
          numberOfLines={2}
          role="heading"
          weight="bold"
        >
          {document?.title}
        </Typography>
      </AppBar>
      {document ? (
        <ScrollView
          ref={scrollView}
          contentContainerStyle={{ paddingBottom: insets.bottom + 32 }}
          showsVerticalScrollIndicator={false}
        >
          <View className="w-full max-w-reading self-center px-panel-inset pt-2">
            {document.subtitle ? (
              <Typography className="mb-2 text-sm text-foreground">{document.subtitle}</Typography>
            ) : null}
            <Typography className="text-xs text-muted-foreground">
              {_('-a9aC5' /* Effective: {effectiveDate} */, {
                effectiveDate: document.effectiveDate,
              })}
            </Typography>
            <Typography className="text-xs text-muted-foreground">
              {_('wQyxih' /* Last updated: {lastUpdated} */, {
                lastUpdated: document.lastUpdated,
              })}
            </Typography>
            <Separator className="my-4" />
            <MarkdownContent
              content={document.content}
              resolveLegalHref={resolveLegalHref}
              scrollRef={scrollView}
            />
          </View>
        </ScrollView>
      ) : isLoading ? (
        <DocumentSkeleton />
      ) : (
        <LoadError onRetry={query.refetch} title={_('jW_rNj' /* Couldn't load this document */)} />
      )}
    </View>
  );
}

/**
 * Has the same greatest width and side inset as the text, so that the text arrives in the column
 * where the bars stood.
 */
function DocumentSkeleton() {
  return (
    <SkeletonPulseGroup className="w-full max-w-reading gap-3 self-center px-panel-inset pt-4">
      <Skeleton className="h-5 w-2/5" />
      <Skeleton className="h-4 w-full" />
      <Skeleton className="h-4 w-full" />
      <Skeleton className="h-4 w-3/4" />
      <Skeleton className="mt-4 h-5 w-2/5" />
      <Skeleton className="h-4 w-full" />
      <Skeleton className="h-4 w-full" />
    </SkeletonPulseGroup>
  );
}

/** A document opened while signing in: those behind its links stay above sign-in as well. */
export const AuthLegalDocRoute = () => <LegalDocScreen resolveLegalHref={getAuthLegalHref} />;
