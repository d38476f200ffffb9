import { withScreenTheme } from '@/components/ui/screen-theme';
import { LogisticsDetailScreen } from '@/features/orders/logistics/logistics-detail-screen';

export default withScreenTheme(LogisticsDetailScreen, 'light');
