export { MessagesTabRoute as default } from '@/features/notifications/inbox/messages-screen';
