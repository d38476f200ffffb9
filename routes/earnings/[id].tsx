import { PlaceholderScreen } from '@/app-shell/placeholder-screen';
import { withScreenTheme } from '@/components/ui/screen-theme';

export default withScreenTheme(PlaceholderScreen, 'light');
