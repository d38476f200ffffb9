import { withScreenTheme } from '@/components/ui/screen-theme';
import { OrderDetailScreen } from '@/features/orders/detail/order-detail-screen';

export default withScreenTheme(OrderDetailScreen, 'light');
