import type { Address } from '../../src/features/address/schema';
import { findRegion } from './find-region';

type Recognised = Partial<Record<Exclude<keyof Address, 'id' | 'isDefault'>, string>>;

/** Longer texts are no addresses, and every place in them would be tried. */
const LONGEST_TEXT = 500;

const PHONE = /(?<!\d)(?:(?:\+|00)?86[- ]?)?(1[3-9]\d)[- ]?(\d{4})[- ]?(\d{4})(?!\d)/;
const LANDLINE_OR_POSTCODE = /(?<![\d-])(?:0\d{2,3}-?\d{7,8}|\d{6})(?![\d号室弄-])/g;
/** Written without a gap: "3栋902室张三 138…". */
const NAME_BEHIND_ROOM = /(?<=[室号楼座栋户])\p{Script=Han}{2,4}\s*$/u;
const NAME_CAPTION = /(?:收货人|收件人|联系人|姓名)[:\s]+([^\s,，;；]+)/;
const CAPTION =
  /(?:手机号?码?|电话号?码?|联系电话|联系方式|(?:所在)?(?:地区|区域)|(?:详细|收货|收件)?地址)[:\s]+/g;
const LABELS = ['家', '公司', '学校'];
const NAME =
  /^(?:\p{Script=Han}{2,4}|\p{Script=Han}+(?:[·•]\p{Script=Han}+)+|[\p{Script=Latin}\p{M}' -]{2,50})$/u;
const TOWN = /^\s*(\p{Script=Han}{1,5}?(?:街道|镇|乡))(?![路街大])/u;

/** Stands for what was taken out. */
const CUT = '\n';
/** Foreign names have gaps. */
const SEPARATOR = /([,，;；、。\n]+|(?<![A-Za-z])\s+|\s+(?![A-Za-z]))/;

/** Finds the parts of an address in whatever somebody has copied. */
export function recogniseAddress(input: string): Recognised {
  let text = withUsualWidths(input.slice(0, LONGEST_TEXT));
  const phone = PHONE.exec(text);
  if (phone) {
    const before = text.slice(0, phone.index).replace(NAME_BEHIND_ROOM, `${CUT}$&`);
    text = before + CUT + text.slice(phone.index + phone[0].length);
  }
  const captioned = NAME_CAPTION.exec(text);
  text = text.replace(NAME_CAPTION, CUT).replace(CAPTION, CUT).replace(LANDLINE_OR_POSTCODE, CUT);

  const region = findRegion(text);
  // Otherwise a message that mentions a city, or nothing of the kind, ends up in the form.
  if (!phone && (!region || !/\d/.test(text))) return {};

  const start = region?.start ?? text.indexOf(CUT);
  const before = piecesOf(text.slice(0, start));
  let rest = text.slice(region?.end ?? start);
  let [province, city, district, street] = region?.names ?? [];
  if (district && !street) {
    street = TOWN.exec(rest)?.[1];
    if (street) rest = rest.replace(TOWN, '');
  }
  const after = piecesOf(rest);
  const label = [...before, ...after].findLast((piece) => LABELS.includes(piece));
  const isName = (piece: string) => NAME.test(piece) && !LABELS.includes(piece);
  const nameBefore = captioned?.[1] ?? before.slice(-1).find(isName);
  const nameAfter = nameBefore ? undefined : after.slice(1).findLast(isName);
  const detail = without(rest, [label, nameAfter]);
  const fields = {
    receiverName: nameBefore ?? nameAfter,
    receiverPhone: phone?.slice(1).join(''),
    province,
    city,
    district,
    street,
    detailAddress: region || /\d/.test(detail) ? detail : undefined,
    label,
  };
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value));
}

/** Full-width digits and letters come from keyboards that write Chinese. */
const withUsualWidths = (text: string) =>
  text
    .replace(/[０-９Ａ-Ｚａ-ｚ＋－：]/g, (sign) => String.fromCharCode(sign.charCodeAt(0) - 0xfee0))
    .replace(/[\u200b-\u200f\u202a-\u202e\ufeff]/g, '');

const piecesOf = (text: string) =>
  text.split(SEPARATOR).filter((piece) => piece && !SEPARATOR.test(piece));

/** The text as it was written, but for these pieces and what separated them. */
function without(text: string, pieces: (string | undefined)[]): string {
  return text
    .split(SEPARATOR)
    .filter((piece) => !pieces.includes(piece))
    .join('')
    .replace(/\n+/g, ' ')
    .replace(/^[\s,，;；、。]+|[\s,，;；、。]+$/g, '');
}
