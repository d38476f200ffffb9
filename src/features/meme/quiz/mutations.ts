import { useWrite } from '@/data/write';

import { submitQuiz } from '../api';
import type { QuizType } from './schema';

export const useSubmitQuiz = (type: QuizType) =>
  useWrite({ repeatable: false, send: (answers: number[]) => submitQuiz(type, answers) });
