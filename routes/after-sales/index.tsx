import { withScreenTheme } from '@/components/ui/screen-theme';
import { AfterSalesScreen } from '@/features/after-sales/after-sales-screen';

export default withScreenTheme(AfterSalesScreen, 'light');
