import { withScreenTheme } from '@/components/ui/screen-theme';
import { ProductDetailScreen } from '@/features/product-manage/detail/product-detail-screen';

export default withScreenTheme(ProductDetailScreen, 'light');
