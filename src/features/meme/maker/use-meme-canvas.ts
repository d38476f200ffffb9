import { useEffect, useInsertionEffect, useState, useSyncExternalStore } from 'react';

import { actAfter } from '@/lib/time-limit';

import { type CanvasEvents, createCanvasExchange } from './canvas-exchange';

/** The page load, its first word and the first drawing together. */
const LONGEST_LOAD_MS = 8000;

/** The exchange with one canvas page, and the part of its state that is shown. */
export function useMemeCanvas(url: string, events: CanvasEvents) {
  const [exchange] = useState(() => createCanvasExchange(url));
  useInsertionEffect(() => exchange.setEvents(events));
  const state = useSyncExternalStore(exchange.subscribe, exchange.getState, exchange.getState);

  const { status, reloadKey } = state;
  useEffect(() => {
    if (status !== 'loading') return;
    return actAfter(LONGEST_LOAD_MS, () => exchange.giveUp(reloadKey));
  }, [exchange, status, reloadKey]);
  useEffect(() => () => exchange.leave(), [exchange]);

  return { ...state, exchange };
}
