export { PlaceholderScreen as default } from '@/app-shell/placeholder-screen';
