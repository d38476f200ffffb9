/*
 * Checks what the address form's schema makes of typed input: the fields it gives back on success,
 * and the field and message it names on failure. Both tests start from one valid set of fields and
 * change only what they are about, so a failure points to the changed field.
 */
import { changeLocale } from '@/lib/i18n/i18n';

import { type AddressFields, createAddressSchema } from './schema';

// The schema takes its messages from i18n while it is being made, so the language must be set
// before the first createAddressSchema call, or the English texts below would not match.
beforeAll(() => changeLocale('en'));

const good = {
  receiverName: '阿依古丽·买买提',
  receiverPhone: '13800138000',
  province: '浙江省',
  detailAddress: '狮峰路18号',
};
/**
 * What parsing adds when these fields are left out: orNull turns undefined into null, and
 * isDefault falls back to false.
 */
const absent = { city: null, district: null, street: null, label: null, isDefault: false };

test('what is not given is sent as absent, and spaces at the ends are not sent', () => {
  const typed = { ...good, detailAddress: ' 狮峰路18号 ', street: ' 转塘街道 ' };
  expect(createAddressSchema().parse(good)).toEqual({ ...good, ...absent });
  expect(createAddressSchema().parse(typed)).toEqual({ ...good, ...absent, street: '转塘街道' });
});

// Only the first issue counts, as one text can break several rules: an empty phone number fails
// both the minimum length and the pattern, and the minimum comes first. The long texts lie just
// above their limits, such as 51 for 50, and 26 rare characters count as 52.
test.each<[keyof AddressFields, string, message: string]>([
  ['receiverName', '  ', "Enter the recipient's name"],
  ['receiverName', '张'.repeat(51), 'The name can have up to 50 characters'],
  // Rare characters take the room of two.
  ['receiverName', '𠮷'.repeat(26), 'The name can have up to 50 characters'],
  ['receiverName', '张3', 'Use only letters in the name'],
  ['receiverPhone', '', 'Enter your phone number'],
  ['receiverPhone', '138 0013 8000', 'Enter a valid mobile number'],
  ['receiverPhone', '12800138000', 'Enter a valid mobile number'],
  ['province', '', 'Select a province'],
  ['city', '', 'Select a city'],
  ['district', '', 'Select a district'],
  ['street', '路', 'Street name must be at least 2 characters'],
  ['street', '路'.repeat(51), 'The street name can have up to 50 characters'],
  ['detailAddress', ' ', 'Enter the street, building and room'],
  ['detailAddress', '路'.repeat(201), 'The address can have up to 200 characters'],
  ['label', '家'.repeat(21), 'The label can have up to 20 characters'],
])('%s "%s" is refused: %s', (field, text, message) => {
  const { error } = createAddressSchema().safeParse({ ...good, [field]: text });
  expect(error?.issues[0]).toMatchObject({ path: [field], message });
});
