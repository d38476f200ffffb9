import { i18n } from './i18n';

/** Texts that code gives in the source language, with the id and the value's name in the catalogues. */
const SOURCE_TEXTS: Record<string, [id: string, valueName?: string]> = {
  刚刚: ['Bm4NQa' /* Just now */],
  '{}分钟前': ['sPci0S' /* {minutes} minutes ago */, 'minutes'],
  '{}小时前': ['CK5gZE' /* {hours} hours ago */, 'hours'],
  '{}天前': ['aRsUtv' /* {days} days ago */, 'days'],
  '{}个月前': ['mOnAgo' /* {months} months ago */, 'months'],
};

/** Translates one of the source texts above: translate`${hours}小时前`. */
export function translate(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  const source = texts.join('{}');
  const [id, valueName] = SOURCE_TEXTS[source] ?? [source];
  return i18n._(id, valueName ? { [valueName]: values[0] } : undefined);
}
