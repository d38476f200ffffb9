import PagerView from 'react-native-pager-view';
import Animated from 'react-native-reanimated';

export type PageViewHandle = Pick<PagerView, 'setPage' | 'setPageWithoutAnimation'>;

/** Pages side by side that the user swipes through; each child is one page and fills the view. */
export const PageView = Animated.createAnimatedComponent(PagerView);
