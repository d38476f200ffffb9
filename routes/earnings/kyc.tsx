import { withScreenTheme } from '@/components/ui/screen-theme';
import { KycScreen } from '@/features/earnings/identity/kyc-screen';

export default withScreenTheme(KycScreen, 'light');
