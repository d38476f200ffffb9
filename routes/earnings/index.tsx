import { withScreenTheme } from '@/components/ui/screen-theme';
import { EarningsScreen } from '@/features/earnings/home/earnings-screen';

export default withScreenTheme(EarningsScreen, 'light');
