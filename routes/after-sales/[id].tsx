import { withScreenTheme } from '@/components/ui/screen-theme';
import { AfterSaleDetailScreen } from '@/features/after-sales/detail/after-sale-detail-screen';

export default withScreenTheme(AfterSaleDetailScreen, 'light');
