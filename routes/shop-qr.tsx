export { ShopQrScreen as default } from '@/features/sharing/shop-qr-screen';
