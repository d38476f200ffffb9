export { SmsLoginScreen as default } from '@/features/auth/sms-login-screen';
