import { useWindowDimensions } from 'react-native';

/** By how much the user has enlarged the letters of the phone. */
export const useFontScale = () => useWindowDimensions().fontScale;
