import { useRef, useState } from 'react';

type SheetName = 'title' | 'description' | 'price' | 'status' | 'more';
/** Each opening is an object of its own. */
type Opening = { name: SheetName };

export type OpenSheet = ReturnType<typeof useOpenSheet>;

/** The one sheet that is open on a screen. What ends late must only close the opening it began in. */
export function useOpenSheet() {
  const [sheet, setSheet] = useState<Opening | null>(null);
  const newest = useRef<Opening | null>(null);
  const show = (opening: Opening | null) => {
    newest.current = opening;
    setSheet(opening);
  };
  return {
    sheet,
    open: (name: SheetName) => show({ name }),
    close: () => show(null),
    isStillOpen: (opening: Opening | null) => newest.current === opening,
  };
}
