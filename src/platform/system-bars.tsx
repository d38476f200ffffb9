import { NavigationBar } from 'expo-navigation-bar';
import { StatusBar } from 'expo-status-bar';

/**
 * How the clock and the system's buttons are drawn: light on something dark, and the other way
 * round. While several of these are on screen, the one that came last decides.
 */
export const SystemBars = ({ icons }: { icons: 'light' | 'dark' }) => (
  <>
    <StatusBar style={icons} />
    <NavigationBar hidden={false} style={icons} />
  </>
);
