import { useLingui } from '@lingui/react';
import { useEffect, useRef } from 'react';
import { useController, useFormState } from 'react-hook-form';
import { Keyboard, Pressable, ScrollView, View } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Switch } from '@/components/ui/switch';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useUntilAnswered } from '@/data/until-answered';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useOneRun } from '@/lib/one-run';
import { useRestartHold } from '@/lib/restart-hold';
import { useGoBackWhenFocused } from '@/navigation/go-back';
import { Page } from '@/navigation/page';
import { returnPathWith } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';
import { useKeyboardVisible } from '@/platform/keyboard';

import { ADDRESS_LABELS } from '../labels';
import { useCreateAddress, useUpdateAddress } from '../mutations';
import { useAddresses } from '../queries';
import type { AddressFields } from '../schema';
import { type AddressForm, EMPTY, useAddressForm } from './address-form';
import { DetailRow } from './detail-row';
import { PasteBox } from './paste-box';
import { ReceiverRows } from './receiver-rows';
import { RegionRow } from './region-row';

const CARD = 'rounded-card-compact border border-border bg-card';

export function AddressEditScreen() {
  const { _ } = useLingui();
  const params = useRouteParams();
  const goBack = useGoBackWhenFocused();
  const ownPath = returnPathWith('/address/edit', params);
  useAuthenticatedRoute(ownPath);

  const { id } = params;
  const { data: addresses } = useUntilAnswered(useAddresses());
  const form = useAddressForm(id ? addresses?.find((address) => address.id === id) : undefined);
  useRestartHold(useFormState({ control: form.control }).isDirty);
  const isFirstAddress = !id && addresses?.length === 0;
  const { setValue } = form;
  useEffect(() => {
    if (isFirstAddress) setValue('isDefault', true, { shouldDirty: true });
  }, [isFirstAddress, setValue]);

  const hasKeyboard = useKeyboardVisible();
  useEffect(() => {
    // When "back" closes the keyboard, the field keeps the focus, and its suggestions go on
    // covering others.
    if (!hasKeyboard) Keyboard.dismiss();
  }, [hasKeyboard]);

  const scroller = useRef<ScrollView>(null);
  const card = useRef<View>(null);
  /** The keyboard leaves little room below the row that is typed in, but it has to stay in view. */
  const makeRoomForTips = (row: View | null) => {
    if (!card.current) return;
    row?.measureLayout(card.current, (_left, top) => scroller.current?.scrollTo({ y: top }));
  };
  const showMessages = () => {
    Keyboard.dismiss();
    scroller.current?.scrollTo({ y: 0 });
  };

  const creation = useCreateAddress();
  const update = useUpdateAddress();
  const isSaving = [creation, update].some(({ isPending, isSuccess }) => isPending || isSuccess);
  const write = (fields: AddressFields) =>
    id ? update.mutateAsync({ id, data: fields }) : creation.mutateAsync(fields);
  const send = async (fields: AddressFields) => {
    try {
      await write(fields);
      goBack();
    } catch {
      showError(_('chpYi8' /* Save failed, please try again */));
    }
  };
  const save = useOneRun(() => form.handleSubmit(send, showMessages)());
  const clear = () =>
    // The form protects what was typed from a saved address that loads late, but not from this
    // button.
    form.reset(EMPTY, { keepDefaultValues: true, keepDirtyValues: false });

  return (
    <Page
      avoidsKeyboard
      title={id ? _('QiGXK7' /* Edit address */) : _('Kifogw' /* Add address */)}
      trailing={
        <Button className="px-2" onPress={clear} size="sm" variant="ghost">
          {_('qJPjL1' /* Clear */)}
        </Button>
      }
    >
      <ScrollView
        ref={scroller}
        contentContainerClassName="gap-row-gap px-page-gutter pt-2 pb-24"
        keyboardShouldPersistTaps="handled"
      >
        {/* Reaches below its border as far as the bubbles of its rows do. */}
        <View ref={card} className="z-10 -mb-52 px-px pb-52" pointerEvents="box-none">
          <View className={cn(CARD, 'absolute inset-x-0 top-0 bottom-52')} />
          <PasteBox form={form} />
          <ReceiverRows form={form} isAdding={!id} isFirstAddress={isFirstAddress} />
          <RegionRow form={form} />
          <DetailRow form={form} onTipsShown={makeRoomForTips} />
        </View>
        <View className={CARD}>
          <DefaultRow form={form} />
          <LabelRow form={form} />
        </View>
      </ScrollView>
      <BottomBar>
        <Button className="flex-1" onPress={save} pending={isSaving}>
          {_('jBG25x' /* Save */)}
        </Button>
      </BottomBar>
    </Page>
  );
}

function DefaultRow({ form }: { form: AddressForm }) {
  const { _ } = useLingui();
  const { field } = useController({ control: form.control, name: 'isDefault' });
  const text = _('yyHEvD' /* Set as default address */);
  return (
    <Pressable
      accessible={false}
      className="min-h-13 flex-row items-center justify-between border-b border-border px-4"
      onPress={() => field.onChange(!field.value)}
    >
      <Typography className="text-sm">{text}</Typography>
      <Switch accessibilityLabel={text} checked={field.value} onCheckedChange={field.onChange} />
    </Pressable>
  );
}

function LabelRow({ form }: { form: AddressForm }) {
  const { _ } = useLingui();
  const { field } = useController({ control: form.control, name: 'label' });
  return (
    <View className="min-h-13 flex-row items-center gap-4 px-4 py-2">
      <Typography className="text-sm">{_('9qqIHt' /* Label */)}</Typography>
      <View className="flex-1 flex-row flex-wrap justify-end gap-2">
        {ADDRESS_LABELS.map(({ label, text }) => {
          const isChosen = field.value === label;
          return (
            <Pressable
              aria-selected={isChosen}
              className={cn(
                'min-h-9 min-w-16 items-center justify-center rounded-full border border-border px-4 active:opacity-pressed',
                isChosen && 'border-stroke-selected-brand bg-surface-selected-brand',
              )}
              hitSlop={{ top: 6, bottom: 6 }}
              key={label}
              onPress={() => field.onChange(isChosen ? null : label)}
              role="button"
            >
              <Typography
                className={cn('text-sm', isChosen && 'text-content-brand')}
                weight={isChosen ? 'semibold' : 'normal'}
              >
                {_(text)}
              </Typography>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}
