/** The states that one can go back and forward through. `index` is the present one, -1 without any. */
export type UndoList<Entry> = { entries: Entry[]; index: number };

/** A new state removes those that were undone. */
export function addEntry<Entry>({ entries, index }: UndoList<Entry>, entry: Entry) {
  return { entries: [...entries.slice(0, index + 1), entry], index: index + 1 };
}

/** The list one step back or forward and the state to return to, or null at its end. */
export function step<Entry>({ entries, index }: UndoList<Entry>, by: -1 | 1) {
  const entry = entries[index + by];
  return entry === undefined ? null : { entry, index: index + by };
}
