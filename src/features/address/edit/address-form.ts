import type { UseFormReturn } from 'react-hook-form';
import type { z } from 'zod';

import { useCheckedForm } from '@/lib/use-checked-form';

import { type Address, type AddressFields, createAddressSchema } from '../schema';

type AddressInput = z.input<ReturnType<typeof createAddressSchema>>;
export type AddressForm = UseFormReturn<AddressInput, unknown, AddressFields>;

export const EMPTY: AddressInput = {
  receiverName: '',
  receiverPhone: '',
  province: '',
  city: null,
  district: null,
  street: null,
  detailAddress: '',
  label: null,
  isDefault: false,
};

/** An address that arrives or changes later fills in what the user has not touched. */
export const useAddressForm = (address: Address | undefined): AddressForm =>
  useCheckedForm(createAddressSchema, {
    mode: 'onTouched',
    defaultValues: EMPTY,
    values: address,
    resetOptions: { keepDirtyValues: true },
    // The suggestions for a focused field would hide the messages of those below.
    shouldFocusError: false,
  });

export const REGION = ['province', 'city', 'district', 'street'] as const;

type FieldName = keyof AddressInput;

/** For answers that come late: tells what the user has not changed in the meantime. */
export function sinceNow(form: AddressForm): (name: FieldName) => boolean {
  const before = { ...form.getValues() };
  return (name) => form.getValues(name) === before[name];
}

/** Puts in what is known for the user, who may have to correct it at once. */
export function fillIn(form: AddressForm, values: Partial<AddressInput>): void {
  for (const name of Object.keys(values) as FieldName[]) {
    if (values[name] === undefined) continue;
    form.setValue(name, values[name], { shouldDirty: true, shouldValidate: true });
  }
}

type Name = string | null | undefined;
type Region = { province: string; city?: Name; district?: Name; street?: Name };

/** Takes the place of the whole region, of which some levels may be empty. */
export const fillInRegion = (form: AddressForm, { province, city, district, street }: Region) =>
  fillIn(form, {
    province,
    city: city || null,
    district: district || null,
    street: street || null,
  });
