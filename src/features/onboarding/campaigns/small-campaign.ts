import { useSafeAreaFrame } from 'react-native-safe-area-context';

/** The pictures shrink with the screen, so on a low one their headlines have to. */
export const useIsSmallCampaign = () => useSafeAreaFrame().height < 720;
