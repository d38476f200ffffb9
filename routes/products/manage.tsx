import { withScreenTheme } from '@/components/ui/screen-theme';
import { ProductManageScreen } from '@/features/product-manage/list/product-manage-screen';

export default withScreenTheme(ProductManageScreen, 'light');
