import { withScreenTheme } from '@/components/ui/screen-theme';
import { AddAlipayScreen } from '@/features/earnings/accounts/add-alipay-screen';

export default withScreenTheme(AddAlipayScreen, 'light');
