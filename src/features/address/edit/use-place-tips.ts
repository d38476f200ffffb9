import { useState } from 'react';

import { trackNewest } from '@/lib/track-newest';
import { useTimer } from '@/lib/use-timer';
import { map, type MapTip } from '@/platform/map';

const TYPING_PAUSE_MS = 300;
const MOST = 6;
const NONE = { tips: [] as MapTip[], keyword: '' };

/** Places by what is typed so far. */
export function usePlaceTips() {
  const [found, setFound] = useState(NONE);
  const timer = useTimer();
  const [begin] = useState(trackNewest);

  const dropTips = () => {
    timer.stop();
    // Answers that are still to come do not open them again.
    begin();
    setFound(NONE);
  };
  async function find(keyword: string, city: string | undefined) {
    const isNewest = begin();
    const { tips = [] } = await map.getInputTips({ keyword, city }).catch(() => NONE);
    if (!isNewest()) return;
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
