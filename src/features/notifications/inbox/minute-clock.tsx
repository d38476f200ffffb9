/*
 * Keeps relative ages current with a single timer. MinuteClock puts the time into context and
 * renews it once a minute; a MessageAge below it formats its own age from that.
 */
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';

import { Typography } from '@/components/ui/typography';
import { formatGalleryRelativeTime } from '@/features/gallery/posts/relative-time';
import { useInLanguage } from '@/lib/i18n/use-in-language';

const MINUTE_MS = 60_000;

function useMinuteNow(): number {
  // Date.now is passed and not called, so React reads the clock only for the initial state.
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), MINUTE_MS);
    return () => clearInterval(timer);
  }, []);
  return now;
}

/**
 * Without a MinuteClock above, an age would be reckoned from time 0.
 */
const MinuteContext = createContext(0);

/** Keeps the ages below up to date, and renders nothing else again. */
export const MinuteClock = ({ children }: { children: ReactNode }) => (
  <MinuteContext value={useMinuteNow()}>{children}</MinuteContext>
);

export function MessageAge({ createdAt }: { createdAt: string }) {
  const now = useContext(MinuteContext);
  const age = useInLanguage(() => formatGalleryRelativeTime(createdAt, now));
  return (
    <Typography className="text-xs text-tertiary-foreground" numberOfLines={1}>
      {age}
    </Typography>
  );
}
