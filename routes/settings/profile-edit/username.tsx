export { ProfileEditUsernameScreen as default } from '@/features/settings/profile-edit/profile-edit-username-screen';
