import { readData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';

import { quizResultSchema, type QuizType } from './schema';

/** The answers are the numbers of the options, in the order of the questions. */
export const useSubmitQuiz = (type: QuizType) =>
  useWrite({
    send: (answers: number[]) =>
      readData(
        quizResultSchema,
        apiClient.post('/meme/mbti/quiz/submit', { body: { type, answers } }),
      ),
  });
