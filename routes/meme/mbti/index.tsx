export { MbtiLandingScreen as default } from '@/features/meme/quiz/mbti-landing-screen';
