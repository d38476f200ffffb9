import { useNavigation } from 'expo-router';
import { type ComponentProps, useEffect, useRef } from 'react';
import PagerView, { type PagerViewProps } from 'react-native-pager-view';
import Animated from 'react-native-reanimated';

const LONGEST_GLIDE_MS = 400;

const AnimatedPagerView = Animated.createAnimatedComponent(PagerView);

export type PageViewHandle = Pick<PagerView, 'setPage' | 'setPageWithoutAnimation'>;

type PageViewProps = Omit<ComponentProps<typeof AnimatedPagerView>, 'onPageScrollStateChanged'> &
  Pick<PagerViewProps, 'onPageScrollStateChanged'>;

/** Pages side by side that the user swipes through; each child is one page and fills the view. */
export function PageView({ onPageScrollStateChanged, ...props }: PageViewProps) {
  const onMovement = useRestBeforeLeaving();
  return (
    <AnimatedPagerView
      {...props}
      onPageScrollStateChanged={(event) => {
        onPageScrollStateChanged?.(event);
        onMovement(event.nativeEvent.pageScrollState !== 'idle');
      }}
    />
  );
}

/** Android ends the app if a screen closes while its pages glide, so it stays until they rest. */
function useRestBeforeLeaving(): (isMoving: boolean) => void {
  const navigation = useNavigation();
  const isMoving = useRef(false);
  const leave = useRef(() => {});

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    return navigation.addListener('beforeRemove', (event) => {
      if (!isMoving.current || !navigation.isFocused()) return;
      event.preventDefault();
      leave.current = () => {
        leave.current = () => {};
        // Whatever has opened meanwhile would close in its place.
        if (!navigation.isFocused()) return;
        // A tab would name itself as the source, which the screens around the tabs do not know.
        navigation.dispatch({ source: undefined, ...event.data.action });
      };
      // It goes on when the pages go before their screen.
      clearTimeout(timer);
      timer = setTimeout(() => leave.current(), LONGEST_GLIDE_MS);
    });
  }, [navigation]);

  return (moves) => {
    isMoving.current = moves;
    if (!moves) leave.current();
  };
}
