export { FollowListScreen as default } from '@/features/discover/follow-list-screen';
