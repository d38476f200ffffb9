import { withScreenTheme } from '@/components/ui/screen-theme';
import { EarningListScreen } from '@/features/earnings/records/earning-list-screen';

export default withScreenTheme(EarningListScreen, 'light');
