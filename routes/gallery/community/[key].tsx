export { CommunityScreen as default } from '@/features/topics/community-screen';
