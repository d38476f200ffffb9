export { CollectionScreen as default } from '@/features/meme/hub/collection-screen';
