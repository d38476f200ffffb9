import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import { avatarTaskSchema, startedAvatarSchema } from './avatar/schema';
import { personasSchema, quizResultSchema, quizSchema, type QuizType } from './quiz/schema';
import { generationSchema, homeSchema, seriesAnswerSchema } from './schema';

export const fetchMemeHome = () => readData(homeSchema, apiClient.get('/meme/home'));

export const fetchMemeSeries = async (key: string) =>
  readData(seriesAnswerSchema, apiClient.get(apiPath`/meme/series/${key}`));

export type GenerationRequest = {
  inputs: Record<string, string | boolean>;
  random: boolean;
  /** Texts that were shown before and should not come again. */
  exclude?: string[];
};

export const generateMemeTexts = async (seriesKey: string, body: GenerationRequest) =>
  readData(generationSchema, apiClient.post(apiPath`/meme/series/${seriesKey}/generate`, { body }));

export const fetchQuiz = (type: QuizType) =>
  readData(quizSchema, apiClient.get('/meme/mbti/quiz', { params: { type } }));

/** The answers are the numbers of the options, in the order of the questions. */
export const submitQuiz = (type: QuizType, answers: number[]) =>
  readData(quizResultSchema, apiClient.post('/meme/mbti/quiz/submit', { body: { type, answers } }));

export const fetchPersonas = (type: QuizType) =>
  readData(personasSchema, apiClient.get('/meme/mbti/personas', { params: { type } }));

// The id comes only from the server's own answers and has to go back as it came, so it is not encoded.
export const fetchAvatarTask = (taskId: string) =>
  readData(avatarTaskSchema, apiClient.get(`/meme/mbti/avatar/${taskId}`));

type AvatarWish = { photoUri: string; kind: QuizType; code: string };

export const createAvatar = ({ photoUri, kind, code }: AvatarWish) =>
  readData(
    startedAvatarSchema,
    apiClient.upload('/meme/mbti/avatar', photoUri, 'photo', { kind, code }),
  );

export const regenerateAvatar = ({ taskId, code }: { taskId: string; code?: string }) =>
  readData(
    startedAvatarSchema,
    apiClient.post(apiPath`/meme/mbti/avatar/${taskId}/regenerate`, { body: { code } }),
  );
