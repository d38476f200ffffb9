import { withScreenTheme } from '@/components/ui/screen-theme';
import { ProductDetailScreen } from '@/features/product-page/detail/product-detail-screen';

/** A product that was just made can be seen and bought at once. */
export default withScreenTheme(ProductDetailScreen, 'light');
