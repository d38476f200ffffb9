import { withScreenTheme } from '@/components/ui/screen-theme';
import { EarningDetailScreen } from '@/features/earnings/records/earning-detail-screen';

export default withScreenTheme(EarningDetailScreen, 'light');
