export { MemeHubScreen as default } from '@/features/meme/hub/meme-hub-screen';
