import { withScreenTheme } from '@/components/ui/screen-theme';
import { BalanceRecordsScreen } from '@/features/earnings/records/balance-records-screen';

export default withScreenTheme(BalanceRecordsScreen, 'light');
