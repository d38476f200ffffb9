export { SeriesScreen as default } from '@/features/meme/hub/series-screen';
