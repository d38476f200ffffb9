import type { Context } from 'hono';

import { toTraditional } from './traditional';

export type Language = 'en' | 'zh-hans' | 'zh-hant';

/**
 * The language that a caller reads; Simplified Chinese for one who does not say. Pages inside the
 * app are told in their address, since a browser asks for them in its own language.
 */
export const languageOf = (call: Context): Language =>
  languageFor(call.req.query('language') ?? call.req.header('Accept-Language'));

/** By what a header names first. */
export function languageFor(accepted: string | null | undefined): Language {
  const language = accepted ?? '';
  if (/^zh-(hant|tw|hk|mo)/i.test(language)) return 'zh-hant';
  return /^en/i.test(language) ? 'en' : 'zh-hans';
}

const english = new Map<string, string>();
/** Where converting the whole text would also rewrite a name in it. */
const traditional = new Map<string, string>();

/**
 * A text in two languages. Records hold the Chinese, and answers to readers of English give the
 * other in its place, wherever in the answer it stands.
 */
export function bilingual(inChinese: string, inEnglish: string, inTraditional?: string): string {
  english.set(inChinese, inEnglish);
  if (inTraditional) traditional.set(inChinese, inTraditional);
  return inChinese;
}

/** One text on each line, as "中文 = Chinese". */
export const bilingualLines = (lines: string): string[] =>
  lines
    .trim()
    .split('\n')
    .map((line) => {
      const [inChinese = '', inEnglish = ''] = line.trim().split(' = ');
      return bilingual(inChinese, inEnglish);
    });

/** Stands before what answers leave as somebody typed it. */
const TYPED = '\uE000';
export const asTyped = (text: string): string => TYPED + text;

export const inEnglish = (text: string): string => english.get(text) ?? text;
/** Names and what people type themselves stay as they are. */
export const inTraditional = (text: string): string =>
  traditional.get(text) ?? (english.has(text) ? toTraditional(text) : text);
/** For whoever searches: the text as each of its readers knows it. */
export const inEveryLanguage = (text: string): string[] => [
  text,
  inTraditional(text),
  inEnglish(text),
];

const WORDINGS: Record<Language, (text: string) => string> = {
  en: inEnglish,
  'zh-hans': (text) => text,
  'zh-hant': inTraditional,
};
/** For pictures and pages whose address says the language. */
export const wordingIn = (language: Language) => WORDINGS[language];
/** Puts a text, or every text of an answer, into the language of the caller. */
export const wordingFor = (call: Context) => wordingIn(languageOf(call));
export function answerInLanguage(call: Context, json: string): string {
  if (languageOf(call) === 'zh-hans') return json.replaceAll(TYPED, '');
  const wording = wordingFor(call);
  const translate = (_key: string, value: unknown) => {
    if (typeof value !== 'string') return value;
    return value.startsWith(TYPED) ? value.slice(TYPED.length) : wording(value);
  };
  return JSON.stringify(JSON.parse(json, translate));
}
