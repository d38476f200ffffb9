export { ShopRedirect as default } from '@/features/sharing/shop-redirect';
