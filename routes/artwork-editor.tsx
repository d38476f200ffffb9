import { withScreenTheme } from '@/components/ui/screen-theme';
import { drawnScreen } from '@/features/drawn-screen';

export default withScreenTheme(drawnScreen('ArtworkCreationScreen'), 'light');
