import Constants from 'expo-constants';

/** As the build names it; not every build does. */
export const appVersion = Constants.expoConfig?.version;
