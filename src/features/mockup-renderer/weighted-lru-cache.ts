type Options<Value> = {
  maxEntries: number;
  maxBytes: number;
  /** Hears of each value that leaves: pushed out, replaced or cleared. */
  onEvict?: (value: Value) => void;
};

type Entry<Value> = { value: Value; estimatedBytes: number };

/** Keeps what was used last, within bounds of number and size. One entry may exceed the size. */
export class WeightedLruCache<Value> {
  /** The least recently used comes first. */
  private readonly entries = new Map<string, Entry<Value>>();
  private totalEstimatedBytes = 0;

  constructor(private readonly options: Options<Value>) {
    if (!(options.maxEntries >= 1 && options.maxBytes >= 1)) {
      throw new Error('WeightedLruCache limits must be positive');
    }
  }

  get size(): number {
    return this.entries.size;
  }

  get estimatedBytes(): number {
    return this.totalEstimatedBytes;
  }

  get(key: string): Value | undefined {
    const entry = this.entries.get(key);
    if (!entry) return undefined;
    this.entries.delete(key);
    this.entries.set(key, entry);
    return entry.value;
  }

  set(key: string, value: Value, bytes: number): void {
    const replaced = this.take(key);
    const estimatedBytes = Math.max(0, Math.ceil(bytes));
    this.entries.set(key, { value, estimatedBytes });
    this.totalEstimatedBytes += estimatedBytes;
    if (replaced && replaced.value !== value) this.options.onEvict?.(replaced.value);
    this.trim();
  }

  clear(): void {
    const values = [...this.entries.values()];
    this.entries.clear();
    this.totalEstimatedBytes = 0;
    for (const { value } of values) this.options.onEvict?.(value);
  }

  private take(key: string): Entry<Value> | undefined {
    const entry = this.entries.get(key);
    if (!entry) return undefined;
    this.entries.delete(key);
    this.totalEstimatedBytes -= entry.estimatedBytes;
    return entry;
  }

  private trim(): void {
    const { maxEntries, maxBytes, onEvict } = this.options;
    for (const key of this.entries.keys()) {
      const fits = this.size <= maxEntries && this.totalEstimatedBytes <= maxBytes;
      if (fits || this.size === 1) return;
      const oldest = this.take(key);
      if (oldest) onEvict?.(oldest.value);
    }
  }
}

/** What a decoded picture takes in memory; 0 when its size makes no sense. */
export function estimateRgbaBytes(width: number, height: number): number {
  const isSize = (side: number) => Number.isFinite(side) && side > 0;
  return isSize(width) && isSize(height) ? Math.ceil(width) * Math.ceil(height) * 4 : 0;
}
