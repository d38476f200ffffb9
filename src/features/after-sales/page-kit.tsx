/*
 * Holds the frame and the shared states of the after-sales screens: page, loading, failure,
 * sections and the check for a signed-in user. AfterSalesAccess stands outermost and calls its
 * children with a user id once the session has one; until then it shows the loading or the
 * signed-out state itself. Failures go through ErrorState, which words them, and Recovery, which
 * picks the button that can help.
 */
import { useLingui } from '@lingui/react';
import { useNavigation, useRoute, useFocusEffect } from 'expo-router/react-navigation';
import { CloudSlashIcon } from 'phosphor-react-native/src/icons/CloudSlash';
import { UserCircleIcon } from 'phosphor-react-native/src/icons/UserCircle';
import { Fragment, type ReactNode, useRef } from 'react';
import { Pressable, View, type ViewProps } from 'react-native';

import { Button } from '@/components/ui/button';
import { EmptyState } from '@/components/ui/empty-state';
import { LiveRegion } from '@/components/ui/live-region';
import { Panel } from '@/components/ui/panel';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useSession } from '@/data/session';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';

import { AfterSalesError, afterSalesErrorMessage, needsIdentityRecovery } from './errors';

type AfterSalesPageProps = {
  title: string;
  children: ReactNode;
  /** Stands at the end of the bar. */
  action?: ReactNode;
  /**
   * Takes the place of the usual way back, for instance where a screen has something to ask before
   * it closes.
   */
  onBack?: () => void;
};

export function AfterSalesPage({ title, children, action, onBack }: AfterSalesPageProps) {
  // Called even when onBack is given, because hooks must run in the same order on every render.
  const goBack = useBackToOrders();
  return (
    <Page
      className="bg-surface-grouped"
      barClassName="bg-background"
      onBack={onBack ?? goBack}
      title={title}
      trailing={action}
    >
      {children}
    </Page>
  );
}

/** Whoever came by a link from outside has been nowhere else yet, and is led to the orders. */
function useBackToOrders(): () => void {
  const { path } = useRoute();
  const screen = useNavigation();
  const navigation = useGuardedNavigation();
  const goBack = useGoBack();
  return () => {
    // A screen opened by a link has a path, so it goes to the orders even if there are screens
    // below it. The same happens without a path when nothing lies below.
    if (path === undefined && screen.canGoBack()) goBack();
    else navigation.replace('/orders');
  };
}

export function LoadingState() {
  const { _ } = useLingui();
  return (
    <View
      accessible
      accessibilityLabel={_('feQlUW' /* Loading */)}
      aria-busy
      className="items-center gap-3 px-8 py-12"
      role="progressbar"
    >
      <Spinner />
      <Typography color="muted" type="body-sm">
        {_('nQHtMX' /* One moment… */)}
      </Typography>
    </View>
  );
}

type ErrorStateProps = {
  error: unknown;
  /**
   * The result is ignored, so a refetch that returns a promise can be passed as it is.
   */
  retry: () => unknown;
  /** Where to come back to after signing in. */
  redirect: string;
  /** For a warning above content that is still worth showing. */
  compact?: boolean;
};

/**
 * Takes compact out and passes the rest on to Recovery unchanged, so both forms offer the same
 * button.
 */
export function ErrorState({ compact = false, ...failure }: ErrorStateProps) {
  const message = afterSalesErrorMessage(failure.error);
  if (!compact) {
    // This covers 403 and 404 as well as 401, so the user icon can also appear without a button
    // below it.
    const icon = needsIdentityRecovery(failure.error) ? UserCircleIcon : CloudSlashIcon;
    return (
      <EmptyState aria-live="polite" className="py-8" icon={icon} title={message}>
        <Recovery {...failure} />
      </EmptyState>
    );
  }
  return (
    <LiveRegion className="gap-3 rounded-card-compact bg-warning-soft p-panel-inset">
      <Typography className="text-on-warning-soft" type="body-sm">
        {message}
      </Typography>
      <Recovery {...failure} />
    </LiveRegion>
  );
}

/**
 * Offers signing in for 401, nothing for 403 and 404, where the same request would be refused
 * again, and another try for the rest. An error of a foreign type counts as status 0 and so gets
 * the other try.
 */
function Recovery({ error, retry, redirect }: Omit<ErrorStateProps, 'compact'>) {
  const { _ } = useLingui();
  const gate = useAuthActionGate(redirect);
  const status = error instanceof AfterSalesError ? error.status : 0;
  // Must stay below the hooks, since the error can change between renders.
  if (status === 403 || status === 404) return null;
  const isSignedOut = status === 401;
  const signIn = () => gate.run(() => gate.recoverAuthentication(error));
  return (
    <Button
      className="self-start rounded-full px-5"
      onPress={isSignedOut ? signIn : () => void retry()}
      size="sm"
      variant="outline"
    >
      {isSignedOut ? _('Rp-1cL' /* Sign in */) : _('YvXpzm' /* Try again */)}
    </Button>
  );
}

type AfterSalesAccessProps = {
  redirect: string;
  /**
   * A function and not plain nodes, so that a screen's content is built only when there is a user
   * id to give it.
   */
  children: (userId: string) => ReactNode;
};

/**
 * Never thrown here: its 401 makes ErrorState show the sign-in text and button, which is why the
 * retry passed along with it can be empty.
 */
const SIGNED_OUT = new AfterSalesError('UNAUTHORIZED', 401);

/** Hands a screen its user. For another one, or after signing in anew, it begins afresh. */
export function AfterSalesAccess({ redirect, children }: AfterSalesAccessProps) {
  const { _ } = useLingui();
  const { data, isPending } = useSession();
  const { run } = useAuthActionGate(redirect);
  // Lasts as long as this component is mounted. Whoever turns the sign-in down and comes back to
  // the screen is not asked again by itself, but still finds the button.
  const hasAsked = useRef(false);
  const userId = data?.user.id;
  // While the session is loading nobody counts as a guest, or signed-in users would be asked too.
  const isGuest = !isPending && !userId;
  // Only while focused, or the covered screens of a stack would all ask.
  useFocusEffect(() => {
    // The effect may run again after a later render or a new focus; the mark, set before asking,
    // keeps that from asking twice.
    if (!isGuest || hasAsked.current) return;
    hasAsked.current = true;
    run();
  });

  // A changed key makes React drop the whole subtree with its state. The session id is part of it,
  // so the same user signing in anew also starts from nothing.
  if (userId) return <Fragment key={`${userId}:${data.session.id}`}>{children(userId)}</Fragment>;
  return (
    <AfterSalesPage title={_('-N3Rbl' /* After-sales service */)}>
      {isPending ? (
        <LoadingState />
      ) : (
        <ErrorState error={SIGNED_OUT} redirect={redirect} retry={() => {}} />
      )}
    </AfterSalesPage>
  );
}

export function OrderHistoryAction({ orderId }: { orderId: string }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <Button
      accessibilityLabel={_('9BxrPt' /* View past requests */)}
      className="px-2"
      onPress={() => navigation.push({ pathname: '/after-sales', params: { orderId } })}
      size="sm"
      variant="ghost"
    >
      {_('JOJoBi' /* History */)}
    </Button>
  );
}

/**
 * The accessory shares the title's line and is left out when there is no title.
 */
type SectionProps = Pick<ViewProps, 'onLayout' | 'children'> & {
  title?: string;
  accessory?: ReactNode;
};

export function Section({ title, accessory, onLayout, children }: SectionProps) {
  return (
    <Panel className="gap-2" onLayout={onLayout}>
      {title ? (
        <View className="flex-row flex-wrap items-baseline justify-between gap-x-3">
          <Typography role="heading" weight="semibold">
            {title}
          </Typography>
          {accessory}
        </View>
      ) : null}
      {children}
    </Panel>
  );
}

/** The last row of a sheet of choices, set apart from them. */
export function SheetCancelRow({ disabled, onPress }: { disabled: boolean; onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <>
      <View className="h-2 bg-surface-grouped" />
      <Pressable
        aria-disabled={disabled}
        className="min-h-14 items-center justify-center active:bg-surface-pressed"
        disabled={disabled}
        onPress={onPress}
        role="button"
      >
        <Typography color="muted">{_('jxD-iQ' /* Cancel */)}</Typography>
      </Pressable>
    </>
  );
}
