import { withScreenTheme } from '@/components/ui/screen-theme';
import { CreatorTaskScreen } from '@/features/creator/creator-task-screen';

export default withScreenTheme(CreatorTaskScreen, 'dark');
