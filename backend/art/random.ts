/** The same seed gives the same numbers on every machine, so pictures and records never change. */
export type Random = ReturnType<typeof seededRandom>;

/** FNV-1a with a final mix, because neighbouring seeds ("cat-1", "cat-2") must not look alike. */
export function hash(text: string): number {
  let value = 0x811c9dc5;
  for (let index = 0; index < text.length; index += 1) {
    value = Math.imul(value ^ text.charCodeAt(index), 0x01000193);
  }
  value = Math.imul(value ^ (value >>> 16), 0x85ebca6b);
  value = Math.imul(value ^ (value >>> 13), 0xc2b2ae35);
  return (value ^ (value >>> 16)) >>> 0;
}

export function seededRandom(seed: string) {
  let state = hash(seed);
  /** From 0 up to, but not including, 1. */
  const next = () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let value = Math.imul(state ^ (state >>> 15), state | 1);
    value ^= value + Math.imul(value ^ (value >>> 7), value | 61);
    return ((value ^ (value >>> 14)) >>> 0) / 4294967296;
  };
  const between = (low: number, high: number) => low + next() * (high - low);
  const whole = (low: number, high: number) => Math.floor(between(low, high + 1));
  const chance = (share: number) => next() < share;
  const pick = <Item>(items: readonly Item[]): Item => items[Math.floor(next() * items.length)]!;
  const decks = new Map<readonly unknown[], unknown[]>();
  /** Like `pick`, but nothing comes again before all the others had their turn. */
  const deal = <Item>(items: readonly Item[]): Item => {
    if (!decks.get(items)?.length) decks.set(items, shuffled(items));
    return decks.get(items)!.pop() as Item;
  };
  const shuffled = <Item>(items: readonly Item[]): Item[] => {
    const result = [...items];
    for (let last = result.length - 1; last > 0; last -= 1) {
      const other = Math.floor(next() * (last + 1));
      [result[last], result[other]] = [result[other]!, result[last]!];
    }
    return result;
  };
  /** The items in a new order, starting over as often as it takes to give four. */
  const mixed = <Item>(items: readonly Item[]): [Item, Item, Item, Item, ...Item[]] => {
    const order = shuffled(items);
    const at = (index: number) => order[index % order.length]!;
    return [at(0), at(1), at(2), at(3), ...order.slice(4)];
  };
  return { next, between, whole, chance, pick, deal, shuffled, mixed };
}
