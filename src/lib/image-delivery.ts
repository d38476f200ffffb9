import { PixelRatio } from 'react-native';

import { ASSET_ORIGIN, STATIC_ASSET_ORIGIN } from './config';
import { mapKept } from './map-kept';

/** Widths in pixels, from the smallest up. */
export const IMAGE_DELIVERY_PRESETS = {
  icon: 128,
  thumbnail: 320,
  card: 640,
  preview: 900,
  detail: 1280,
  large: 1920,
};
export type ImageDeliveryPreset = keyof typeof IMAGE_DELIVERY_PRESETS;

const PRESET_NAMES = Object.keys(IMAGE_DELIVERY_PRESETS) as ImageDeliveryPreset[];

const DELIVERY_HOSTS = new Set(
  [ASSET_ORIGIN, STATIC_ASSET_ORIGIN].map((origin) => new URL(origin).hostname.toLowerCase()),
);

const PROCESSING_PARAMETER = 'x-oss-process';
const UNPROCESSED_ENDING = /\.(apng|gif|svg)$/i;
// A signature covers the whole address, so nothing may be added to it.
const SIGNING_PARAMETERS = new Set([
  'authorization',
  'expires',
  'ossaccesskeyid',
  'signature',
  'x-oss-credential',
  'x-oss-date',
  'x-oss-expires',
  'x-oss-security-token',
  'x-oss-signature',
  'x-oss-signature-version',
]);

/** The smallest preset that fills a view of this width. The view must have been laid out. */
export function selectImageDeliveryPreset(
  width: number,
  pixelRatio = PixelRatio.get(),
): ImageDeliveryPreset {
  assertPositive('width', width);
  assertPositive('pixel ratio', pixelRatio);
  const target = Math.round(width * pixelRatio);
  return PRESET_NAMES.find((name) => IMAGE_DELIVERY_PRESETS[name] >= target) ?? 'large';
}

function assertPositive(what: string, value: number): void {
  if (!Number.isFinite(value) || value <= 0) {
    throw new RangeError(`Image delivery ${what} must be positive: ${value}`);
  }
}

function resolveImageDeliveryPreset(preset: ImageDeliveryPreset) {
  const width = IMAGE_DELIVERY_PRESETS[preset];
  return { width, quality: width >= IMAGE_DELIVERY_PRESETS.preview ? 82 : 80 };
}

// Addresses are built in every render of every picture, and taking one apart is slow on a phone.
const MOST_REMEMBERED = 2000;
const remembered = new Map<string, string>();

/** The address of the picture at the preset's size; other hosts' addresses come back unchanged. */
export function buildImageDeliveryUrl(url: string, preset: ImageDeliveryPreset): string {
  if (!/^\s*https?:/i.test(url)) return url;
  const key = `${preset} ${url}`;
  let result = remembered.get(key);
  if (result === undefined) {
    if (remembered.size >= MOST_REMEMBERED) remembered.clear();
    result = deliver(url, preset);
    remembered.set(key, result);
  }
  return result;
}

function deliver(text: string, preset: ImageDeliveryPreset): string {
  let url: URL;
  try {
    url = new URL(text);
  } catch {
    return text;
  }
  if (!isSupportedOssHost(url.hostname) || UNPROCESSED_ENDING.test(url.pathname)) return text;
  for (const name of url.searchParams.keys()) {
    if (name === PROCESSING_PARAMETER || SIGNING_PARAMETERS.has(name.toLowerCase())) return text;
  }
  const { width, quality } = resolveImageDeliveryPreset(preset);
  const steps = `image/resize,w_${width}/format,webp/quality,q_${quality}`;
  url.searchParams.set(PROCESSING_PARAMETER, steps);
  return url.href;
}

function isSupportedOssHost(host: string): boolean {
  return DELIVERY_HOSTS.has(host.toLowerCase());
}

type SourceRecord = { uri?: string; cacheKey?: string; isAnimated?: boolean };

/**
 * The same source at the preset's size. What cannot be delivered in another size, such as an
 * animation or a picture shipped with the app, comes back as the same object.
 */
export function buildDeliveredImageSource<Source>(
  source: Source,
  preset: ImageDeliveryPreset,
): Source;
export function buildDeliveredImageSource(source: unknown, preset: ImageDeliveryPreset): unknown {
  if (typeof source === 'string') return buildImageDeliveryUrl(source, preset);
  if (typeof source !== 'object' || source === null) return source;
  return Array.isArray(source)
    ? mapKept(source, (entry) => buildDeliveredImageSource(entry, preset))
    : deliverRecord(source, preset);
}

const deliveredRecords = new WeakMap<SourceRecord, Map<ImageDeliveryPreset, SourceRecord>>();

function deliverRecord(source: SourceRecord, preset: ImageDeliveryPreset): SourceRecord {
  if (!source.uri || source.isAnimated) return source;
  const uri = buildImageDeliveryUrl(source.uri, preset);
  if (uri === source.uri) return source;
  // Image views load again for a new object, so the same source gives the same one.
  const known = deliveredRecords.get(source) ?? new Map<ImageDeliveryPreset, SourceRecord>();
  let delivered = known.get(preset);
  if (!delivered) {
    delivered = { ...source, uri };
    if (source.cacheKey) {
      // Each size is a picture of its own in the cache.
      const { width, quality } = resolveImageDeliveryPreset(preset);
      delivered.cacheKey = `${source.cacheKey}#delivery-${width}-${quality}`;
    }
    deliveredRecords.set(source, known.set(preset, delivered));
  }
  return delivered;
}
