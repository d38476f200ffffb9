import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { type FieldErrors, useWatch } from 'react-hook-form';
import { ScrollView } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useRestartHold } from '@/lib/restart-hold';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { needsIdentityRecovery } from '../errors';
import { ErrorState, LoadingState, Section } from '../page-kit';
import type { PendingApplication } from '../pending-applications';
import { useActiveScreen } from '../queries';
import { type AfterSaleOptions, type ApplicationBody, createApplicationSchema } from '../schema';
import { FormBlocks } from './form-blocks';
import { PendingConfirmation } from './pending-confirmation';
import { useEvidence } from './use-evidence';
import { useLeaveQuestion } from './use-leave-question';
import { useSubmission } from './use-submission';

const EMPTY: ApplicationBody = { reasonCode: '', description: '', imageAssetIds: [] };
/** From the top, as they stand in the form. */
const FIELDS = ['reasonCode', 'description', 'imageAssetIds'] as const;
/** Long enough to read what the server says, while another screen opens. */
const REASON_MS = 4000;

type ApplicationFormProps = {
  userId: string;
  orderId: string;
  redirect: string;
  options?: AfterSaleOptions;
  optionsError: unknown;
  optionsRefreshing: boolean;
  pending: PendingApplication | null;
  refreshJournal: () => Promise<unknown>;
  refreshOptions: () => Promise<unknown>;
};

export function ApplicationForm(props: ApplicationFormProps) {
  const { userId, orderId, redirect, options, optionsError, pending } = props;
  const { refreshJournal, refreshOptions } = props;
  const { _ } = useLingui();
  const scroller = useRef<ScrollView>(null);
  const places = useRef<Partial<Record<keyof ApplicationBody, number>>>({});

  const evidence = useEvidence(userId, orderId);
  const submission = useSubmission(userId, orderId, { refreshJournal, refreshOptions });
  const form = useCheckedForm(options && (() => createApplicationSchema(options)), {
    defaultValues: EMPTY,
    // Choosing a reason shows at once what else it needs, so that message has to go while the user
    // types.
    mode: 'onChange',
  });
  const { control, handleSubmit, setValue } = form;
  const { items, picking, ready } = evidence;
  useEffect(() => {
    const uploaded = items.flatMap((item) => item.uploaded?.assetId ?? []);
    setValue('imageAssetIds', uploaded);
  }, [items, setValue]);

  const [reasonCode, description] = useWatch({ control, name: ['reasonCode', 'description'] });
  const hasInput = reasonCode !== '' || description !== '' || items.length > 0;
  const { isSending, isAccepted, isBusy, cooldown } = submission;
  const isFilledIn = hasInput && !pending && !isAccepted;
  useRestartHold(isSending || isFilledIn || picking, { asksToLeave: true });
  useLeaveQuestion({ isSending, isFilledIn });

  const canApply = options?.eligible === true && options.existingAfterSaleId === null;
  const isDisabled = pending !== null || isBusy;
  const isIdentityLost = needsIdentityRecovery(optionsError);
  const error = isIdentityLost ? optionsError : (submission.error ?? optionsError);
  const isHeld = isDisabled || Boolean(error) || hasInput || picking;
  const isActive = useActiveScreen();
  const isRedirectDue = isActive && options !== undefined && !canApply && !isHeld;
  useMovingOn(isRedirectDue && !props.optionsRefreshing, orderId, options);

  const showFirstMessage = (errors: FieldErrors<ApplicationBody>) => {
    const field = FIELDS.find((name) => errors[name]);
    scroller.current?.scrollTo({ y: field && places.current[field], animated: true });
  };
  const submit = () =>
    pending ? submission.submit() : handleSubmit(submission.submit, showFirstMessage)();
  const isBlocked =
    cooldown > 0 ||
    needsIdentityRecovery(error) ||
    (!pending && (!ready || Boolean(optionsError) || items.length > (options?.maxImages ?? 0)));
  const tryAgain = () => {
    // Only to hide the failure would look as if the request had gone out.
    if (pending && submission.error && !isBlocked) return submission.submit();
    submission.forgetError();
    return refreshOptions();
  };

  return (
    <KeyboardAvoidingView className="flex-1">
      <ScrollView
        ref={scroller}
        className="flex-1"
        contentContainerClassName="gap-row-gap px-page-gutter py-3"
        keyboardShouldPersistTaps="handled"
        refreshControl={
          <AsyncRefreshControl
            onRefresh={() => Promise.allSettled([refreshOptions(), refreshJournal()])}
          />
        }
      >
        {error ? <ErrorState compact error={error} redirect={redirect} retry={tryAgain} /> : null}
        {pending ? (
          <PendingConfirmation application={pending} reasons={options?.reasons} />
        ) : options && canApply ? (
          <FormBlocks
            disabled={isDisabled}
            evidence={evidence}
            form={form}
            onInput={submission.forgetError}
            onPlace={(field, y) => {
              places.current[field] = y;
            }}
            options={options}
            redirect={redirect}
          />
        ) : options && !isRedirectDue ? (
          <NoApplication options={options} />
        ) : options || !optionsError ? (
          <LoadingState />
        ) : null}
      </ScrollView>
      {(pending || canApply) && (
        <BottomBar className="flex-col items-stretch gap-2">
          {cooldown > 0 && (
            <BarNote>
              {_('l3ih5J' /* You can submit again in {retrySeconds}s */, {
                retrySeconds: cooldown,
              })}
            </BarNote>
          )}
          {!pending && !ready && (
            <BarNote>{_('BU9mRZ' /* Wait until all images have uploaded, … */)}</BarNote>
          )}
          <Button disabled={isBlocked} onPress={submit} pending={isBusy} variant="primary">
            {isBusy
              ? _('b4h_0i' /* Submitting */)
              : pending
                ? _('5u2UeV' /* Confirm original request */)
                : _('bO8lEr' /* Submit */)}
          </Button>
        </BottomBar>
      )}
    </KeyboardAvoidingView>
  );
}

const BarNote = ({ children }: { children: string }) => (
  <Typography align="center" aria-live="polite" color="muted" type="body-xs">
    {children}
  </Typography>
);

/** When the order takes no new request, the user is led to the one there is, or told why. */
function useMovingOn(isDue: boolean, orderId: string, options?: AfterSaleOptions): void {
  const navigation = useGuardedNavigation();
  const ineligibleReason = useIneligibleReason(options);
  const moveOn = useEffectEvent(() => {
    const id = options?.existingAfterSaleId;
    if (id) return navigation.replace({ pathname: '/after-sales/[id]', params: { id } });
    showToast({ text: ineligibleReason, preset: 'info', duration: REASON_MS });
    navigation.replace({ pathname: '/after-sales', params: { orderId } });
  });
  useEffect(() => {
    if (isDue) moveOn();
  }, [isDue]);
}

function useIneligibleReason(options?: AfterSaleOptions): string {
  const { _ } = useLingui();
  return options?.ineligibleReason || _('ZFsPRh' /* This order can't be refunded */);
}

/** Seen only while something on the screen would be lost by moving on. */
function NoApplication({ options }: { options: AfterSaleOptions }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { existingAfterSaleId: id } = options;
  const ineligibleReason = useIneligibleReason(options);
  const reason = id
    ? _('UUhvAH' /* There is already a request for this order */)
    : ineligibleReason;
  return (
    <Section title={_('TxXYAJ' /* You can't make a new request now */)}>
      <Typography color="muted" type="body-sm">
        {reason}
      </Typography>
      {id && (
        <Button
          className="mt-2"
          onPress={() => navigation.replace({ pathname: '/after-sales/[id]', params: { id } })}
          size="sm"
          variant="outline"
        >
          {_('8ePYdJ' /* View request progress */)}
        </Button>
      )}
    </Section>
  );
}
