import { useLingui } from '@lingui/react';
import { useController, useFormState } from 'react-hook-form';
import { Keyboard, ScrollView, View } from 'react-native';
import type { z } from 'zod';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { ChoiceRow } from '@/components/ui/choice-row';
import { cn } from '@/components/ui/class-names';
import { Textarea } from '@/components/ui/input';
import { Spinner } from '@/components/ui/spinner';
import { showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useOneRun } from '@/lib/one-run';
import { useRestartHold } from '@/lib/restart-hold';
import { useCheckedForm } from '@/lib/use-checked-form';
import { useGoBackWhenFocused } from '@/navigation/go-back';
import { Page } from '@/navigation/page';
import { returnPathWith } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { createReportSchema, LONGEST_NOTE, REPORT_REASONS, type ReportInput } from './schema';
import { useReportContent } from './mutations';

const NOUNS: Record<string, string> = {
  product: 'h9S5XX' /* Product */,
  shop: 'e67eF8' /* Shop */,
  user: '_6RpC6' /* User */,
  gallery_post: 'i3zn1h' /* Post */,
  gallery_work: '66GYFu' /* work */,
};

const CARD = 'overflow-hidden rounded-card-compact border border-border bg-card';

type Checked = z.output<ReturnType<typeof createReportSchema>>;

export function ReportScreen() {
  const { _ } = useLingui();
  const goBackWhenFocused = useGoBackWhenFocused();
  const { targetType = '', targetId = '', ownerId, ownerName } = useRouteParams();
  const ownPath = returnPathWith('/moderation/report', {
    targetType,
    targetId,
    ownerId: ownerId || undefined,
    ownerName: ownerName || undefined,
  });
  const status = useAuthenticatedRoute(ownPath);

  const { control, handleSubmit } = useCheckedForm(createReportSchema, {
    defaultValues: { note: '' },
    shouldFocusError: false,
  });
  const { isDirty, isSubmitting } = useFormState({ control });
  const reason = useController({ control, name: 'reasonCode' });
  const note = useController({ control, name: 'note' }).field;
  useRestartHold(isDirty);

  const { mutateAsync: report, isPending } = useReportContent();
  const send = async (entered: Checked) => {
    Keyboard.dismiss();
    const input = {
      // The server refuses what cannot be reported.
      targetType: targetType as ReportInput['targetType'],
      targetId,
      ownerId: ownerId || undefined,
      ...entered,
    };
    try {
      await report(input);
      showToast({ text: _('cozlAC' /* Thanks, we've received your report */), preset: 'success' });
      goBackWhenFocused();
    } catch {
      // The mutation has said why.
    }
  };
  const submit = useOneRun(() => handleSubmit(send)());

  if (status !== 'authenticated') {
    return (
      <View className="flex-1 items-center justify-center bg-background">
        <Spinner />
      </View>
    );
  }
  const isSending = isPending || isSubmitting;
  const noun = Object.hasOwn(NOUNS, targetType) ? _(NOUNS[targetType] ?? '', { count: 1 }) : '';
  return (
    <Page avoidsKeyboard title={_('6kNR_H' /* Report */)}>
      <ScrollView
        contentContainerClassName="px-page-gutter pt-2 pb-24"
        keyboardShouldPersistTaps="handled"
      >
        <View className={cn(CARD, 'gap-1 px-4 py-3')}>
          <Typography color="muted" type="body-xs">
            {_('nLhXz8' /* You're reporting */)}
          </Typography>
          <Typography numberOfLines={1} weight="medium">
            {ownerName ? `${noun} · ${ownerName}`.trim() : noun}
          </Typography>
        </View>

        <Heading>{_('PBEZyB' /* Choose a reason */)}</Heading>
        <View className={CARD} role="radiogroup">
          {REPORT_REASONS.map(({ code, label }) => (
            <ChoiceRow
              className="min-h-12"
              key={code}
              label={_(label)}
              markAt="start"
              onPress={() => reason.field.onChange(code)}
              selected={reason.field.value === code}
            />
          ))}
        </View>
        {reason.fieldState.error && (
          <Typography aria-live="polite" className="mt-2 px-1 text-sm text-destructive">
            {reason.fieldState.error.message}
          </Typography>
        )}

        <Heading>{_('CUkArx' /* Notes (optional) */)}</Heading>
        <View className={cn(CARD, 'p-4')}>
          <Textarea
            accessibilityLabel={_('CUkArx' /* Notes (optional) */)}
            maxLength={LONGEST_NOTE}
            numberOfLines={4}
            onChangeText={note.onChange}
            placeholder={_('0pFaUU' /* Please describe details */)}
            value={note.value}
            variant="bare"
          />
          <Typography align="end" color="muted" type="body-xs">
            {`${note.value.length} / ${LONGEST_NOTE}`}
          </Typography>
        </View>
      </ScrollView>
      <BottomBar>
        <Button className="flex-1" disabled={isSending} onPress={submit}>
          {isSending ? _('s6DgBI' /* Submitting */) : _('qZOPAd' /* Submit report */)}
        </Button>
      </BottomBar>
    </Page>
  );
}

const Heading = ({ children }: { children: string }) => (
  <Typography className="mt-section-gap mb-2 px-1 text-sm" role="heading" weight="semibold">
    {children}
  </Typography>
);
