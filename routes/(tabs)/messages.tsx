export { MessagesTabRoute as default } from '@/features/notifications/messages-screen';
