/*
 * Turns a photograph and its maps into one set of GPU textures and keeps it in a cache that owns
 * them. On a miss the photo is uploaded first; light and a low version of the photo are derived
 * from it if the print fuses with the cloth and the server left one of them out. Then come the
 * server's maps and, where a body outline exists, a mask made from it. The set is stored with an
 * estimate of its bytes, by which the cache weighs it.
 */
import type { SkImage } from '@shopify/react-native-skia';

import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { getLogger } from '@/lib/logger';

import type { MockupMapImages } from './asset-cache';
import {
  BODY_MASK_WIDTH,
  buildBodyRectMask,
  DERIVE_WORK_EDGE,
  deriveLightAndPhotoLow,
  type DeriveResources,
  intersectMasks,
} from './derived-maps';
import { type DerivedUniforms, deriveUniforms } from './derived-uniforms';
import { type Gl, submitGlBatch } from './gl-context';
import { createTexture, drawOnto, readForGl } from './gl-pictures';
import { resolveClothFusion } from './mockup-categories';
import type { Quad } from './quad';
import { computeShadingStretch, sampleQuadLumaPercentiles } from './quad-luma';
import { estimateRgbaBytes, WeightedLruCache } from './weighted-lru-cache';

type MapName = keyof MockupMapImages;
const MAP_NAMES: MapName[] = [
  'light',
  'cloth',
  'hair',
  'photoLow',
  'displace',
  'wrinkle',
  'smooth',
];

/** One photograph on the GPU, with its maps and all that can be told from it alone. */
export type SourceTextureSet = {
  photo: WebGLTexture;
  /** As the server sent them. */
  maps: Partial<Record<MapName, WebGLTexture>>;
  /** Made here, where the server sent none. */
  derivedLight?: WebGLTexture;
  derivedPhotoLow?: WebGLTexture;
  derivedCloth?: WebGLTexture;
  derivedUniforms: DerivedUniforms;
};

/**
 * A set taken from here must not be used after its eviction, which deletes its textures.
 */
export type SourceCache = WeightedLruCache<SourceTextureSet>;

export const createSourceCache = (gl: Gl): SourceCache =>
  new WeightedLruCache({
    maxEntries: 4,
    maxBytes: 192 * 1024 * 1024,
    onEvict: ({ photo, maps, derivedLight, derivedPhotoLow, derivedCloth }) => {
      const derived = [derivedLight, derivedPhotoLow, derivedCloth];
      for (const texture of [photo, ...Object.values(maps), ...derived]) {
        // Maps that were not sent and those that could not be made are undefined here.
        if (texture) gl.deleteTexture(texture);
      }
    },
  });

const logger = getLogger('UI');

/**
 * The texture belongs to the caller. Null means that the image's pixels could not be read.
 */
export function uploadSkImage(gl: Gl, image: SkImage): WebGLTexture | null {
  const pixels = readForGl(gl, image);
  if (!pixels) return null;
  const texture = createTexture(gl, { width: image.width(), height: image.height(), pixels });
  // Until it is handed over, the queue keeps its own copy of the pixels.
  submitGlBatch(gl);
  return texture;
}

type Input = {
  /**
   * A cached set is found by this alone, so it has to differ wherever the photo, the quad, the
   * maps or the source's settings do.
   */
  sourceKey: string;
  source: MockupSource;
  photo: SkImage;
  quad: Quad;
  maps: MockupMapImages;
};

/** Null when the photo cannot be a texture. What fails besides is left out, and not tried again. */
export function getSourceTextureSet(
  gl: Gl,
  resources: DeriveResources,
  cache: SourceCache,
  { sourceKey, source, photo: image, quad, maps: images }: Input,
): SourceTextureSet | null {
  const { id } = source;
  const known = cache.get(sourceKey);
  if (known) {
    logger.debug('sourceSet', { id, cache: 'hit' });
    return known;
  }
  const startedAt = Date.now();
  const photo = uploadSkImage(gl, image);
  // Nothing has been stored yet, so the next call tries the photo again.
  if (!photo) return null;

  const size = { width: image.width(), height: image.height() };
  // One missing map is enough to derive both: with light sent but no photoLow, the pair is still
  // made, and the set then holds the server's light beside the derived one.
  const isDerived = resolveClothFusion(source) && !(images.light && images.photoLow);
  // If the measuring fails, stretch is undefined and the maps are derived all the same.
  const stretch = isDerived
    ? attempt('sampleQuadLumaPercentiles', id, () =>
        computeShadingStretch(sampleQuadLumaPercentiles(image, quad)),
      )
    : undefined;
  const derived = isDerived
    ? attempt('deriveShadingLightPhotoLow', id, () =>
        deriveLightAndPhotoLow(gl, resources, photo, size, stretch),
      )
    : undefined;
  // Includes the upload of the photo. GL may still be working on what was issued, so this is not
  // the GPU's own time.
  const deriveMs = Date.now() - startedAt;

  const maps: SourceTextureSet['maps'] = {};
  for (const name of MAP_NAMES) {
    const map = images[name];
    const texture = map && uploadSkImage(gl, map);
    // A map that cannot be read is simply absent from the set.
    if (texture) maps[name] = texture;
  }
  // An empty outline counts as none.
  const hasBody = Boolean(source.bodyRect?.length);
  const derivedCloth = hasBody ? maskCloth(gl, resources, source, size, maps.cloth) : undefined;
  // The framebuffer belongs to the resources passed in and outlives this call, so it is left
  // without a texture of this set and unbound.
  drawOnto(gl, resources.framebuffer, { texture: null, width: 1, height: 1 });
  gl.bindFramebuffer(gl.FRAMEBUFFER, null);

  const set: SourceTextureSet = {
    photo,
    maps,
    derivedLight: derived?.light,
    derivedPhotoLow: derived?.photoLow,
    derivedCloth,
    derivedUniforms: deriveUniforms(source, image, quad),
  };
  // Goes by what was asked for, not by what succeeded: a derivation that failed is still counted.
  const weight = estimateSet(image, images, { isDerived, hasBody });
  cache.set(sourceKey, set, weight);
  submitGlBatch(gl);
  logger.debug('sourceSet', {
    id,
    cache: 'miss',
    kind: source.kind,
    photo: `${size.width}x${size.height}`,
    prebuilt: Object.keys(images).join(',') || '(none)',
    derive: isDerived ? 'run' : 'skip',
    deriveMs,
    missMs: Date.now() - startedAt,
    estimatedMiB: toMiB(weight),
    cacheMiB: toMiB(cache.estimatedBytes),
  });
  return set;
}

/** The garment's own shape, within what the server's mask leaves of it. */
function maskCloth(
  gl: Gl,
  resources: DeriveResources,
  { id, bodyRect }: MockupSource,
  size: { width: number; height: number },
  cloth: WebGLTexture | undefined,
): WebGLTexture | undefined {
  const body = attempt('buildBodyRectMask', id, () =>
    bodyRect ? buildBodyRectMask(gl, resources, bodyRect, size) : null,
  );
  // Without a body there is no derived mask, even if the server sent a cloth map; without a cloth
  // map the body serves alone.
  if (!body || !cloth) return body ?? undefined;
  const both = attempt('intersectClothBodyRect', id, () =>
    intersectMasks(gl, resources, cloth, body, size),
  );
  // The body was only a step towards the intersection and nobody else holds it. The cloth texture
  // stays, as it belongs to the set's maps.
  if (both) gl.deleteTexture(body);
  return both ?? body;
}

/** A picture without one of its effects is better than none. */
function attempt<Result>(name: string, id: string, run: () => Result): Result | undefined {
  // Catches only what is thrown while run is running, so run must not be asynchronous. A null that
  // run returns is passed on as it is.
  try {
    return run();
  } catch (error) {
    logger.warn(`${name} failed`, { id, error });
    return undefined;
  }
}

/**
 * Rounded to whole MiB, so less than half a MiB shows as 0.
 */
export const toMiB = (bytes: number): number => Math.round(bytes / 1024 / 1024);

export function estimateSet(
  photo: Pick<SkImage, 'width' | 'height'>,
  maps: Partial<Record<MapName, Pick<SkImage, 'width' | 'height'>>>,
  { isDerived, hasBody }: { isDerived: boolean; hasBody: boolean },
): number {
  const [width, height] = [photo.width(), photo.height()];
  // Derived maps are shrunk to the working edge but never enlarged: a photo twice as long as that
  // edge gives 0.5, and so a quarter of the pixels for each map.
  const scale = Math.min(1, DERIVE_WORK_EDGE / Math.max(width, height));
  const pictures = [photo, ...Object.values(maps)];
  // Intersecting with a cloth map gives a mask of the photo's size. A body mask alone has a fixed
  // width and the photo's proportions: for 800 by 1000 its height is 1.25 times that width.
  const body = maps.cloth
    ? estimateRgbaBytes(width, height)
    : estimateRgbaBytes(BODY_MASK_WIDTH, (BODY_MASK_WIDTH * height) / width);
  return (
    pictures.reduce((sum, each) => sum + estimateRgbaBytes(each.width(), each.height()), 0) +
    (isDerived ? 2 * estimateRgbaBytes(width * scale, height * scale) : 0) +
    (hasBody ? body : 0)
  );
}
