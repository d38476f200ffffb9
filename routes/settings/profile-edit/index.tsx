export { ProfileEditScreen as default } from '@/features/settings/profile-edit/profile-edit-screen';
