export { ProfileEditAvatarScreen as default } from '@/features/settings/profile-edit/profile-edit-avatar-screen';
