import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useState } from 'react';
import { useFormState, useWatch } from 'react-hook-form';
import { Keyboard, Pressable } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { FieldFrame } from '@/components/ui/form-field';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { RegionPickerModal } from '../region/region-picker-modal';
import { regionParts } from '../schema';
import { type AddressForm, fillInRegion, REGION } from './address-form';

export function RegionRow({ form }: { form: AddressForm }) {
  const { _ } = useLingui();
  const { control } = form;
  const [isOpen, setIsOpen] = useState(false);
  const [province, city, district, street] = useWatch({ control, name: REGION });
  const { errors } = useFormState({ control, name: REGION });
  const isWrong = REGION.some((part) => errors[part]);
  return (
    <>
      <Pressable
        className="active:opacity-pressed"
        onPress={() => {
          Keyboard.dismiss();
          setIsOpen(true);
        }}
        role="button"
      >
        <FieldFrame
          accessory={<Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />}
          error={isWrong ? _('wIWnV-' /* Select the region */) : undefined}
          label={_('nVCsKj' /* Region */)}
          labelPlace="beside"
        >
          <Typography
            className={cn('text-base-meta', !province && 'text-tertiary-foreground')}
            numberOfLines={2}
          >
            {province
              ? regionParts({ province, city, district, street }).join(' ')
              : _('FW7usj' /* Province, city and district */)}
          </Typography>
        </FieldFrame>
      </Pressable>
      <RegionPickerModal
        initialCity={city}
        initialDistrict={district}
        initialProvince={province}
        initialStreet={street}
        onClose={() => setIsOpen(false)}
        onConfirm={(...[first, second, third, fourth]) =>
          fillInRegion(form, { province: first, city: second, district: third, street: fourth })
        }
        visible={isOpen}
      />
    </>
  );
}
