import { useState } from 'react';

import { useRestartHold } from '@/lib/restart-hold';

/**
 * A text that is being edited. A newer original, as after a refresh, takes its place only while the
 * user has changed nothing.
 */
export function useDraftText(original: string): [string, (text: string) => void] {
  const [draft, setDraft] = useState({ original, text: original });
  if (draft.original !== original) {
    setDraft({ original, text: draft.text === draft.original ? original : draft.text });
  }
  useRestartHold(draft.text !== original);
  return [draft.text, (text) => setDraft({ original, text })];
}
