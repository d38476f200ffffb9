export { ScanScreen as default } from '@/app-shell/scan-screen';
