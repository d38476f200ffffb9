import { AppLaunchRedirect } from '@/app-shell/tab-redirect';
import { withScreenTheme } from '@/components/ui/screen-theme';

export default withScreenTheme(AppLaunchRedirect, 'light');
