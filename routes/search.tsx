import { withScreenTheme } from '@/components/ui/screen-theme';
import { SearchScreen } from '@/features/search/search-screen';

export default withScreenTheme(SearchScreen, 'light');
