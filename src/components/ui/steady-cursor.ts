import { useEffect, useState } from 'react';
import type { TextInputChangeEvent } from 'react-native';

import { cursorOf } from '@/platform/text-cursor';

import type { InputProps } from './input';

type Rewrite = (typed: string) => string;

/** The same place in the rewritten text: behind as much of it as stood before the cursor. */
export const rewrittenCursor = (typed: string, cursor: number, rewrite: Rewrite): number =>
  Math.min(rewrite(typed.slice(0, cursor)).length, rewrite(typed).length);

/**
 * For a text field that shows what is typed in a form of its own. Without this, the cursor jumps with
 * each new text, and what is typed next lands elsewhere.
 */
export function useSteadyCursor(rewrite: Rewrite): Pick<InputProps, 'selection' | 'onChange'> {
  const [selection, setSelection] = useState<{ start: number }>();
  useEffect(() => {
    if (!selection) return;
    // Held for longer, it would keep the user from moving the cursor.
    const frame = requestAnimationFrame(() => setSelection(undefined));
    return () => cancelAnimationFrame(frame);
  }, [selection]);
  const onChange = (event: TextInputChangeEvent) => {
    const { text } = event.nativeEvent;
    const start = rewrittenCursor(text, cursorOf(event), rewrite);
    setSelection(rewrite(text) === text ? undefined : { start });
  };
  return { selection, onChange };
}
