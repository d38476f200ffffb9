export { InviteCodeScreen as default } from '@/features/settings/invite-code/invite-code-screen';
