import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

export type QuizType = 'mbti' | 'sbti';
export const quizTypeOf = (param: string | undefined): QuizType =>
  param === 'sbti' ? 'sbti' : 'mbti';

export const quizSchema = z.object({
  // Answers are sent by the place of their question, so none may be left out.
  questions: z.array(
    z.object({
      text: z.string(),
      options: z.array(z.object({ index: z.number(), text: z.string() })),
    }),
  ),
  total: z.number(),
});
export type MbtiQuiz = z.infer<typeof quizSchema>;

export const personasSchema = z.object({
  personas: listOf(z.object({ code: z.string(), cn: text })),
});
export type MbtiPersona = z.infer<typeof personasSchema>['personas'][number];

const match = { code: z.string(), cn: text, matchScore: z.number() };
const sbtiResult = z.object({
  /** Its presence alone tells this result from the other. */
  userPattern: z.unknown().optional(),
  primary: z.object({
    ...match,
    fallback: z.boolean().nullish(),
    intro: text,
    dimensionHits: z.number().nullish(),
    totalDims: z.number().nullish(),
  }),
  allMatches: listOf(z.object(match)),
});
export type SbtiQuizResult = z.infer<typeof sbtiResult>;

const mbtiResult = z.object({
  mbti: z.string(),
  mbtiCn: text,
  preferenceStrength: z.record(z.string(), z.number()),
  dimensionPref: z.record(z.string(), z.string()),
});
export type MbtiQuizResult = z.infer<typeof mbtiResult>;
export type QuizResult = MbtiQuizResult | SbtiQuizResult;

export const isSbtiResult = (result: object): result is SbtiQuizResult => 'userPattern' in result;

export const quizResultSchema = z.looseObject({}).transform((result, context): QuizResult => {
  const read = (isSbtiResult(result) ? sbtiResult : mbtiResult).safeParse(result);
  if (read.success) return read.data;
  context.addIssue({ code: 'custom', message: read.error.message });
  return z.NEVER;
});
