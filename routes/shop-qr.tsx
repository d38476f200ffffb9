export { ShopQrScreen as default } from '@/features/sharing/shop-card/shop-qr-screen';
