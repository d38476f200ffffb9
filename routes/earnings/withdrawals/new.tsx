import { withScreenTheme } from '@/components/ui/screen-theme';
import { WithdrawalNewScreen } from '@/features/earnings/withdrawals/withdrawal-new-screen';

export default withScreenTheme(WithdrawalNewScreen, 'light');
