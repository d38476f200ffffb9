import { withScreenTheme } from '@/components/ui/screen-theme';
import { ProductManageScreen } from '@/features/own-products/list/product-manage-screen';

export default withScreenTheme(ProductManageScreen, 'light');
