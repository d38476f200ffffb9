export { WebviewScreen as default } from '@/app-shell/web-view/webview-screen';
