import { useNavigationContainerRef } from 'expo-router';
import { useEffect } from 'react';

/**
 * The router notes the page that was opened first before its screens exist. The browser's "back"
 * would therefore build them anew, and lists would begin at their top. Setting the state once more
 * makes the router note it whole.
 */
export const useCompleteFirstPage: typeof import('./complete-first-page').useCompleteFirstPage =
  () => {
    const navigation = useNavigationContainerRef();
    useEffect(
      () => navigation.addListener('ready', () => navigation.resetRoot(navigation.getRootState())),
      [navigation],
    );
  };
