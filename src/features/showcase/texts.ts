import type { Address } from '@/features/address/schema';
import { i18n } from '@/lib/i18n/i18n';

export const getDefaultProductSellingPoint = (): string =>
  i18n._('--Cx1N' /* Digital direct printing · High-resolution design */);

/** The first text that says something. */
export const resolveProductSellingPoint = (
  ...candidates: (string | null | undefined)[]
): string => {
  const texts = candidates.map((candidate) => candidate?.trim());
  return texts.find(Boolean) ?? getDefaultProductSellingPoint();
};

type AddressParts = Partial<
  Pick<Address, 'province' | 'city' | 'district' | 'street' | 'detailAddress'>
>;
/** An address in one line, as the mockup showcase has room for it. */
export const formatMockupAddress = (address: AddressParts | null | undefined): string =>
  [
    address?.province,
    address?.city,
    address?.district,
    address?.street,
    address?.detailAddress,
  ].join('');
