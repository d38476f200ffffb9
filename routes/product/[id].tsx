import { withScreenTheme } from '@/components/ui/screen-theme';
import { ProductDetailScreen } from '@/features/product-page/detail/product-detail-screen';

export default withScreenTheme(ProductDetailScreen, 'light');
