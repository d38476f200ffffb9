import { withScreenTheme } from '@/components/ui/screen-theme';
import { AfterSaleApplicationScreen } from '@/features/after-sales/apply/application-screen';

export default withScreenTheme(AfterSaleApplicationScreen, 'light');
