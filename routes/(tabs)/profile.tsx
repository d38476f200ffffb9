export { ProfileScreen as default } from '@/features/profile/own/profile-screen';
