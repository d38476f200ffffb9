export { AuthorProfileScreen as default } from '@/features/profile/author/author-profile-screen';
