export { ChangePhoneScreen as default } from '@/features/settings/account/change-phone-screen';
