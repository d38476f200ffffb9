import { useLingui } from '@lingui/react';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import { XCircleIcon } from 'phosphor-react-native/src/icons/XCircle';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useWatch } from 'react-hook-form';
import { Keyboard, Pressable, View } from 'react-native';

import { FormField } from '@/components/ui/form-field';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Textarea } from '@/components/ui/input';
import { useKeyboardMetrics } from '@/platform/keyboard';

import { describePlace, ensureFineLocationPermission } from '../places/location';
import { NearbyPoiModal } from '../places/nearby-poi-modal';
import { type AddressForm, fillIn, fillInRegion, REGION, sinceNow } from './address-form';
import { TipsBubble } from './tips-bubble';
import { usePlaceTips } from './use-place-tips';

const LONGEST = 200;

/** Where a place is, and what it is called there. */
const detailOf = ({ address, name }: { address?: string; name: string }) =>
  [address, name].filter(Boolean).join(' ');

type DetailRowProps = {
  form: AddressForm;
  /** They hang below the row, where the keyboard may leave them no room. */
  onTipsShown: (row: View | null) => void;
};

/** Street, building and room, with places that fit what is typed and those nearby. */
export function DetailRow({ form, onTipsShown }: DetailRowProps) {
  const { _ } = useLingui();
  const { control, getValues, setValue } = form;
  const detailAddress = useWatch({ control, name: 'detailAddress' });
  const keyboard = useKeyboardMetrics();
  const { tips, keyword, dropTips, searchWhileTyping } = usePlaceTips();
  const [isNearbyOpen, setIsNearbyOpen] = useState(false);
  const row = useRef<View>(null);
  const tellOfTips = useEffectEvent(() => onTipsShown(row.current));
  useEffect(() => {
    if (tips.length > 0) tellOfTips();
  }, [tips]);

  const chooseTip = async (id: string) => {
    const tip = tips.find((other) => other.id === id);
    dropTips();
    if (!tip) return;
    fillIn(form, { detailAddress: detailOf(tip) });
    if (!tip.location) return;
    const isUntouched = sinceNow(form);
    const place = await describePlace(tip.location).catch(() => undefined);
    if (!place?.province || !REGION.every(isUntouched)) return;
    fillInRegion(form, { ...place, street: place.township });
  };
  const openNearby = async () => {
    const permission = await ensureFineLocationPermission().catch(() => 'denied');
    if (permission !== 'granted') return;
    Keyboard.dismiss();
    setIsNearbyOpen(true);
  };
  return (
    <>
      <View ref={row}>
        <FormField
          accessory={
            detailAddress ? (
              <FieldAction
                icon={XCircleIcon}
                label={_('qJPjL1' /* Clear */)}
                onPress={() => {
                  dropTips();
                  setValue('detailAddress', '', { shouldDirty: true });
                }}
              />
            ) : (
              <FieldAction
                icon={MapPinIcon}
                label={_('iSMabs' /* Nearby addresses */)}
                onPress={openNearby}
              />
            )
          }
          control={control}
          isLast
          label={_('1gV3ht' /* Address */)}
          labelPlace="beside"
          name="detailAddress"
        >
          {({ input, onChange }) => (
            <Textarea
              className="py-3.5!"
              maxLength={LONGEST}
              numberOfLines={4}
              placeholder={_('Jm_iD6' /* Street, building and room */)}
              variant="bare"
              {...input}
              onBlur={(event) => {
                input.onBlur?.(event);
                dropTips();
              }}
              onChangeText={(text) => {
                onChange(text);
                searchWhileTyping(text, getValues('city') || getValues('province') || undefined);
              }}
            />
          )}
        </FormField>
      </View>
      <TipsBubble
        maxHeight={keyboard.height > 0 ? 180 : 200}
        onSelect={({ id }) => chooseTip(id)}
        tips={tips.map(({ id, name, address }) => ({
          id,
          title: name,
          subtitle: address,
          keyword,
        }))}
      />
      <NearbyPoiModal
        onClose={() => setIsNearbyOpen(false)}
        onSelect={(place) => {
          if (place.province) fillInRegion(form, place);
          const detail = detailOf(place);
          if (detail) fillIn(form, { detailAddress: detail });
        }}
        visible={isNearbyOpen}
      />
    </>
  );
}

type FieldActionProps = { icon: IconGlyph; label: string; onPress: () => void };

const FieldAction = ({ icon, label, onPress }: FieldActionProps) => (
  <Pressable
    accessibilityLabel={label}
    className="size-8 items-center justify-center active:opacity-pressed"
    hitSlop={8}
    onPress={onPress}
    role="button"
  >
    <Icon as={icon} className="text-icon-secondary" />
  </Pressable>
);
