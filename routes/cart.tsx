import { withScreenTheme } from '@/components/ui/screen-theme';
import { CartScreen } from '@/features/cart/cart-screen';

export default withScreenTheme(CartScreen, 'light');
