import { withScreenTheme } from '@/components/ui/screen-theme';
import { WithdrawalDetailScreen } from '@/features/earnings/withdrawals/withdrawal-detail-screen';

export default withScreenTheme(WithdrawalDetailScreen, 'light');
