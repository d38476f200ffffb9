export { TagScreen as default } from '@/features/discover/tag-screen';
