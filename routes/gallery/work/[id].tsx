export { WorkDetailScreen as default } from '@/features/posts/detail/work-detail-screen';
