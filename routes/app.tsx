export { AppLaunchRedirect as default } from '@/app-shell/tab-redirect';
