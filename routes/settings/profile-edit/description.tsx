export { ProfileEditDescriptionScreen as default } from '@/features/settings/profile-edit/profile-edit-description-screen';
