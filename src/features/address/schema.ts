import { z } from 'zod';

import { listOf } from '@/data/schema-parts';
import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

/** Older records hold an empty text where nothing was given. */
const optional = z
  .string()
  .nullish()
  .transform((text) => text || null);

export const addressSchema = z.object({
  id: z.string(),
  receiverName: z.string(),
  receiverPhone: z.string(),
  province: z.string(),
  city: optional,
  district: optional,
  street: optional,
  detailAddress: z.string(),
  label: optional,
  isDefault: z.boolean(),
});
export type Address = z.infer<typeof addressSchema>;

type Region = Partial<Record<'province' | 'city' | 'district' | 'street', string | null>>;

/** From the largest to the smallest, as they are written. */
export const regionParts = ({ province, city, district, street }: Region) =>
  [province, city, district, street].filter(Boolean);

/** At most one address is the default. */
export function withDefault(addresses: Address[], id: string, isDefault: boolean): Address[] {
  return addresses.map((address) => {
    if (address.id === id) return { ...address, isDefault };
    return isDefault && address.isDefault ? { ...address, isDefault: false } : address;
  });
}

/** For what may be left out, and is then sent as null. */
const orNull = (rule: z.ZodType<string, string>) =>
  rule.nullish().transform((text) => text ?? null);

/** What the address form takes. Its messages are in the language of the moment it is made. */
export function createAddressSchema() {
  const required = (message: string) => z.string().trim().min(1, message);
  return z.object({
    receiverName: required(i18n._('YcATwO' /* Enter the recipient's name */))
      .refine(isUpTo(50), i18n._('msVHy9' /* The name can have up to 50 characters */))
      .regex(/^[\p{L}\p{M}\s·•'-]*$/u, i18n._('PPPRf1' /* Use only letters in the name */)),
    receiverPhone: required(i18n._('Upvl6b' /* Enter your phone number */)).regex(
      /^1[3-9]\d{9}$/,
      i18n._('Pw5ljj' /* Enter a valid mobile number */),
    ),
    province: z.string().min(1, i18n._('Xdu8Kb' /* Select a province */)),
    city: orNull(z.string().min(1, i18n._('RFzqn6' /* Select a city */))),
    district: orNull(z.string().min(1, i18n._('eHgjbk' /* Select a district */))),
    street: orNull(
      z
        .string()
        .trim()
        .min(2, i18n._('AxhTx_' /* Street name must be at least 2 characters */))
        .refine(isUpTo(50), i18n._('T7B2B_' /* The street name can have up to 50 characters */)),
    ),
    detailAddress: required(i18n._('phL1AE' /* Enter the street, building and room */)).refine(
      isUpTo(200),
      i18n._('T8ay-p' /* The address can have up to 200 characters */),
    ),
    label: orNull(
      z.string().refine(isUpTo(20), i18n._('J5unqx' /* The label can have up to 20 characters */)),
    ),
    isDefault: z.boolean().default(false),
  });
}
export type AddressFields = z.output<ReturnType<typeof createAddressSchema>>;

export const hasFields = (address: Address, fields: AddressFields): boolean =>
  (Object.keys(fields) as (keyof AddressFields)[]).every((name) => address[name] === fields[name]);

/** What the server offers for a new address. */
export const suggestionsSchema = z.object({
  phones: listOf(z.object({ phone: z.string() })),
  receiverNames: listOf(z.object({ name: z.string() })),
});

const found = z
  .string()
  .nullish()
  .transform((text) => text || undefined);
/** What was found of an address in a text. */
export const parsedAddressSchema = z.object({
  receiverName: found,
  receiverPhone: found,
  province: found,
  city: found,
  district: found,
  street: found,
  detailAddress: found,
  label: found,
});
export type ParsedAddress = z.infer<typeof parsedAddressSchema>;
