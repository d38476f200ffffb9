import { z } from 'zod';

import { listOf } from '@/data/schema-parts';

import type { MbtiPersona, QuizType } from '../quiz/schema';

/** A type to choose, with its name where that is known. */
export type CodeOption = { code: string; cn?: string | null };

const MBTI_CODES = (
  'INTJ INTP ENTJ ENTP INFJ INFP ENFJ ENFP ' + 'ISTJ ISFJ ESTJ ESFJ ISTP ISFP ESTP ESFP'
).split(' ');

const codesParam = listOf(z.object({ code: z.string(), cn: z.string().optional() }));

function parseCodes(param: string | undefined): CodeOption[] {
  try {
    return codesParam.safeParse(JSON.parse(param ?? '')).data ?? [];
  } catch {
    // Anybody can write a link.
    return [];
  }
}

/** The server's types, or what is known until they arrive. `codes` are the matches of a quiz. */
export function codeOptions(
  kind: QuizType,
  personas: MbtiPersona[] | undefined,
  codes?: string,
): CodeOption[] {
  if (personas) return personas;
  return kind === 'mbti' ? MBTI_CODES.map((code) => ({ code })) : parseCodes(codes);
}
