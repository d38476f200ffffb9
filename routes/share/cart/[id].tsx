import { withScreenTheme } from '@/components/ui/screen-theme';
import { ShareLandingScreen } from '@/features/shared-cart/share-landing-screen';

export default withScreenTheme(ShareLandingScreen, 'light');
