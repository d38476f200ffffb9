import { GallerySearchScreen } from '@/features/discover/gallery-search-screen';
import { withScreenTheme } from '@/components/ui/screen-theme';

export default withScreenTheme(GallerySearchScreen, 'dark');
