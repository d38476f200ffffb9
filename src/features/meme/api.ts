import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import { personasSchema, quizSchema, type QuizType } from './quiz/schema';
import { generationSchema, homeSchema, seriesAnswerSchema } from './schema';

export const fetchMemeHome = () => readData(homeSchema, apiClient.get('/meme/home'));

export const fetchMemeSeries = async (key: string) =>
  readData(seriesAnswerSchema, apiClient.get(apiPath`/meme/series/${key}`));

export const fetchQuiz = (type: QuizType) =>
  readData(quizSchema, apiClient.get('/meme/mbti/quiz', { params: { type } }));

export const fetchPersonas = (type: QuizType) =>
  readData(personasSchema, apiClient.get('/meme/mbti/personas', { params: { type } }));

export type GenerationRequest = {
  inputs: Record<string, string | boolean>;
  random: boolean;
  /** Texts that were shown before and should not come again. */
  exclude?: string[];
};

export const generateMemeTexts = async (seriesKey: string, body: GenerationRequest) =>
  readData(generationSchema, apiClient.post(apiPath`/meme/series/${seriesKey}/generate`, { body }));
