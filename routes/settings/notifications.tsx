export { NotificationSettingsScreen as default } from '@/features/notifications/preferences/notification-settings-screen';
