export { ProfileEditNameScreen as default } from '@/features/settings/profile-edit/profile-edit-name-screen';
