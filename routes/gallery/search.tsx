import { withScreenTheme } from '@/components/ui/screen-theme';
import { GallerySearchScreen } from '@/features/discover/gallery-search-screen';

export default withScreenTheme(GallerySearchScreen, 'dark');
