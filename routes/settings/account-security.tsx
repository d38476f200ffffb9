export { AccountSecurityScreen as default } from '@/features/settings/account/account-security-screen';
