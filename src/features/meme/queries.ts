import { useQuery } from '@tanstack/react-query';

import { fetchMemeHome, fetchMemeSeries, fetchPersonas, fetchQuiz } from './api';
import type { QuizType } from './quiz/schema';

export const memeKeys = {
  all: ['meme'],
  home: ['meme', 'home'],
  series: (key: string) => ['meme', 'series', key],
  quiz: (type: QuizType) => ['meme', 'mbti-quiz', type],
  personas: (type: QuizType) => ['meme', 'personas', type],
  avatarTask: (taskId: string) => ['meme', 'avatar-task', taskId],
} as const;

const FIVE_MINUTES_MS = 300_000;
const HALF_AN_HOUR_MS = 1_800_000;

export const useMemeHome = () =>
  useQuery({
    queryKey: memeKeys.home,
    queryFn: fetchMemeHome,
    select: ({ sections }) => sections,
    staleTime: FIVE_MINUTES_MS,
  });

export const useMemeSeries = (key: string | null | undefined) =>
  useQuery({
    queryKey: memeKeys.series(key ?? ''),
    queryFn: () => fetchMemeSeries(key ?? ''),
    select: ({ series }) => series,
    staleTime: FIVE_MINUTES_MS,
    enabled: Boolean(key),
  });

export const useMbtiQuiz = (type: QuizType, enabled: boolean) =>
  useQuery({
    queryKey: memeKeys.quiz(type),
    queryFn: () => fetchQuiz(type),
    staleTime: HALF_AN_HOUR_MS,
    enabled,
  });

export const usePersonas = (type: QuizType, enabled: boolean) =>
  useQuery({
    queryKey: memeKeys.personas(type),
    queryFn: () => fetchPersonas(type),
    select: ({ personas }) => personas,
    staleTime: HALF_AN_HOUR_MS,
    enabled,
  });
