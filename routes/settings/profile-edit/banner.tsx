export { ProfileEditBannerScreen as default } from '@/features/settings/profile-edit/profile-edit-banner-screen';
