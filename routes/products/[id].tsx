import { withScreenTheme } from '@/components/ui/screen-theme';
import { ProductDetailScreen } from '@/features/own-products/detail/own-product-screen';

export default withScreenTheme(ProductDetailScreen, 'light');
