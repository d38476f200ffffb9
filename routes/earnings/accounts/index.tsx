import { withScreenTheme } from '@/components/ui/screen-theme';
import { PayoutAccountsScreen } from '@/features/earnings/accounts/payout-accounts-screen';

export default withScreenTheme(PayoutAccountsScreen, 'light');
