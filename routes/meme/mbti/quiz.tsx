export { MbtiQuizScreen as default } from '@/features/meme/quiz/mbti-quiz-screen';
