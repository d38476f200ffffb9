import { useRef, useState } from 'react';

import { useTimer } from '@/lib/use-timer';
import { map, type MapTip } from '@/platform/map';

const TYPING_PAUSE_MS = 300;
const MOST = 6;
const NONE = { tips: [] as MapTip[], keyword: '' };

/** Places by what is typed so far. */
export function usePlaceTips() {
  const [found, setFound] = useState(NONE);
  const timer = useTimer();
  /** Answers from before the tips were dropped do not open them again. */
  const search = useRef({});

  const dropTips = () => {
    timer.stop();
    search.current = {};
    setFound(NONE);
  };
  async function find(keyword: string, city: string | undefined) {
    const { current } = search;
    const { tips = [] } = await map.getInputTips({ keyword, city }).catch(() => NONE);
    if (search.current !== current) return;
    setFound({ tips: tips.filter(({ name, address }) => name && address).slice(0, MOST), keyword });
  }
  return {
    ...found,
    dropTips,
    searchWhileTyping(text: string, city: string | undefined) {
      const keyword = text.trim();
      if (keyword) timer.start(() => find(keyword, city), TYPING_PAUSE_MS);
      else dropTips();
    },
  };
}
