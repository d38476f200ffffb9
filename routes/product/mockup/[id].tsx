import { withScreenTheme } from '@/components/ui/screen-theme';
import { MockupProductScreen } from '@/features/mockup-product/mockup-product-screen';

export default withScreenTheme(MockupProductScreen, 'light');
