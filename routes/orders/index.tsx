import { withScreenTheme } from '@/components/ui/screen-theme';
import { OrdersScreen } from '@/features/orders/list/orders-screen';

export default withScreenTheme(OrdersScreen, 'light');
