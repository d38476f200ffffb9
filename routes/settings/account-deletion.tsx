export { AccountDeletionScreen as default } from '@/features/settings/account/account-deletion-screen';
