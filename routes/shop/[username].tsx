export { ShopRedirect as default } from '@/features/sharing/shop-card/shop-redirect';
