export { BindVerifyCodeScreen as default } from '@/features/auth/bind-verify-code-screen';
