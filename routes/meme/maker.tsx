export { MakerScreen as default } from '@/features/meme/maker/maker-screen';
