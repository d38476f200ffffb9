export { CreateRedirect as default } from '@/app-shell/tab-redirect';
