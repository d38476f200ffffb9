export { BindPhoneScreen as default } from '@/features/auth/bind-phone-screen';
