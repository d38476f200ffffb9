import type { ImageSource } from 'expo-image';

const objectNumbers = new WeakMap<object, number>();
let objectCount = 0;

/** A text that is equal for sources that load the same picture. */
export function resolveImageSourceIdentity(source: unknown): string {
  if (source === undefined || source === null) return 'empty';
  if (typeof source === 'string') return `string:${source}`;
  if (typeof source === 'number') return `module:${source}`;
  if (Array.isArray(source)) {
    return `array:${JSON.stringify(source.map(resolveImageSourceIdentity))}`;
  }
  if (typeof source === 'object' && 'uri' in source) {
    const { uri, cacheKey = null, headers } = source as ImageSource;
    const entries = headers
      ? Object.entries(headers).sort(([one], [other]) => one.localeCompare(other))
      : null;
    return `uri:${JSON.stringify([uri ?? null, cacheKey, entries])}`;
  }
  const text = toJson(source);
  return text && text !== '{}' ? `object:${text}` : `reference:${numberOf(source as object)}`;
}

function toJson(value: unknown): string | undefined {
  try {
    return JSON.stringify(value);
  } catch {
    return undefined;
  }
}

function numberOf(object: object): number {
  let number = objectNumbers.get(object);
  if (number === undefined) {
    number = ++objectCount;
    objectNumbers.set(object, number);
  }
  return number;
}
