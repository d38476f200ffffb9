import { withScreenTheme } from '@/components/ui/screen-theme';
import { CheckoutScreen } from '@/features/checkout/checkout-screen';

export default withScreenTheme(CheckoutScreen, 'light');
