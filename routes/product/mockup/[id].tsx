import { withScreenTheme } from '@/components/ui/screen-theme';
import { MockupProductScreen } from '@/features/showcase/mockup-product-screen';

export default withScreenTheme(MockupProductScreen, 'light');
