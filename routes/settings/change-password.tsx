export { ChangePasswordScreen as default } from '@/features/settings/account/change-password-screen';
