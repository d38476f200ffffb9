import { useNavigationContainerRef } from 'expo-router';
import { findFocusedRoute } from 'expo-router/react-navigation';
import { useEffect, useEffectEvent } from 'react';

/**
 * For what floats above all screens and belongs to none of them, such as a question: `leave` runs
 * when another screen comes up, as after a tap on a notification. Nobody would know there what it
 * is about.
 */
export function useLeaveWithScreen(leave: () => void, isOpen: boolean): void {
  const container = useNavigationContainerRef();
  const leaveNow = useEffectEvent(leave);
  useEffect(() => {
    if (!isOpen) return;
    const inFront = () =>
      container.isReady() ? findFocusedRoute(container.getRootState())?.key : undefined;
    const below = inFront();
    return container.addListener('state', () => {
      if (inFront() !== below) leaveNow();
    });
  }, [container, isOpen]);
}
