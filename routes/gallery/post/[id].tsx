export { PostDetailScreen as default } from '@/features/posts/detail/post-detail-screen';
