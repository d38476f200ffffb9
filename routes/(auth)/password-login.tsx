export { PasswordLoginScreen as default } from '@/features/auth/password-login-screen';
