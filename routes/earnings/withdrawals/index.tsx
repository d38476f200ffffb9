import { withScreenTheme } from '@/components/ui/screen-theme';
import { WithdrawalListScreen } from '@/features/earnings/withdrawals/withdrawal-list-screen';

export default withScreenTheme(WithdrawalListScreen, 'light');
