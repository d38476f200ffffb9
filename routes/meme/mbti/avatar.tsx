export { MbtiAvatarScreen as default } from '@/features/meme/avatar/mbti-avatar-screen';
