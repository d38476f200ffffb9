import type { SkImage } from '@shopify/react-native-skia';

import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { getLogger } from '@/lib/logger';

import type { MockupMapImages } from './asset-cache';
import { COMPOSITOR_FRAG, COMPOSITOR_VERT } from './compositor-shaders';
import { type DeriveResources, initDeriveMaps } from './derived-maps';
import { type Gl, keepGlContext, submitGlBatch } from './gl-context';
import { createTexture, imageFromPixels, readForGl, renderPixels } from './gl-pictures';
import {
  bindSamplers,
  createVertices,
  drawFrame,
  type GlProgram,
  linkProgram,
  setUniforms,
  unbindSamplers,
  type UniformValues,
} from './gl-program';
import { resolveClothFusion, usesModelProfile } from './mockup-categories';
import { normalizeQuadAspect, type Point, type Quad, quadFromTargetQuad } from './quad';
import {
  createSourceCache,
  getSourceTextureSet,
  type SourceCache,
  type SourceTextureSet,
  toMiB,
} from './source-textures';
import {
  DEFAULT_DEPTH_WRAP,
  FLAT_SHADOW_DEFAULT,
  flatUniformProfile,
  modelUniformProfile,
  type UniformProfile,
} from './uniform-profiles';

/** Cells of the mesh on each side. The print is bent at their corners. */
export const SEGMENTS = 96;
const PATTERNS_KEPT = 3;
const MOST_ANISOTROPY = 8;
const SAMPLERS = 10;

const NEUTRAL = {
  white: [255, 255, 255, 255],
  black: [0, 0, 0, 255],
  midGray: [128, 128, 128, 255],
} as const;
type NeutralColour = keyof typeof NEUTRAL;

type CompositorContext = {
  gl: Gl;
  program: GlProgram;
  mesh: { vertices: WebGLVertexArrayObject; count: number };
  resources: DeriveResources;
  neutral: Map<NeutralColour, WebGLTexture>;
  sources: SourceCache;
  /** The least recently used comes first. */
  patterns: Map<string, WebGLTexture>;
};

const logger = getLogger('UI');

/** The corners of the cells, row by row from the top, and two triangles for each cell. */
export function buildPlane(): { uvs: Float32Array; indices: Uint16Array } {
  const row = SEGMENTS + 1;
  const uvs = new Float32Array(row * row * 2);
  const indices = new Uint16Array(SEGMENTS * SEGMENTS * 6);
  for (let index = 0; index < row * row; index += 1) {
    uvs.set([(index % row) / SEGMENTS, Math.floor(index / row) / SEGMENTS], index * 2);
  }
  for (let cell = 0; cell < SEGMENTS * SEGMENTS; cell += 1) {
    const above = Math.floor(cell / SEGMENTS) * row + (cell % SEGMENTS);
    const below = above + row;
    indices.set([above, above + 1, below, above + 1, below + 1, below], cell * 6);
  }
  return { uvs, indices };
}

const context = keepGlContext<CompositorContext>((gl) => {
  const program = linkProgram(gl, { vertex: COMPOSITOR_VERT, fragment: COMPOSITOR_FRAG });
  const { uvs, indices } = buildPlane();
  const vertices = createVertices(gl, uvs);
  gl.bindBuffer(gl.ELEMENT_ARRAY_BUFFER, gl.createBuffer());
  gl.bufferData(gl.ELEMENT_ARRAY_BUFFER, indices, gl.STATIC_DRAW);
  gl.bindVertexArray(null);
  return {
    gl,
    program,
    mesh: { vertices, count: indices.length },
    resources: initDeriveMaps(gl),
    neutral: new Map(),
    sources: createSourceCache(gl),
    patterns: new Map(),
  };
}, 'mockup GL compositor init failed');

export type Composition = {
  source: MockupSource;
  /** Names the photo and its maps: what was made of them is used again for the same key. */
  sourceKey: string;
  photo: SkImage;
  /** Fills the whole print area. */
  pattern: SkImage;
  patternKey: string;
  /** Width over height of the print area in the real world. */
  printAspect: number;
  maxOutputLongEdge?: number;
  maps?: MockupMapImages;
};

/**
 * A photograph of the product with the print on it, which the caller releases. Null when there can
 * be none: half a picture or a black one is never a result.
 */
export async function composeMockupGl({
  source,
  sourceKey,
  photo,
  pattern,
  patternKey,
  printAspect,
  maxOutputLongEdge = 0,
  maps = {},
}: Composition): Promise<SkImage | null> {
  const { id } = source;
  if (!source.target_quad) {
    logger.warn('composeMockupGl: source has no target_quad', { id });
    return null;
  }
  const photoSize = { width: photo.width(), height: photo.height() };
  if (!(photoSize.width > 0 && photoSize.height > 0)) return null;
  const output = outputSize(photoSize, maxOutputLongEdge);
  const quad = normalizeQuadAspect(quadFromTargetQuad(source.target_quad), printAspect);
  if (!hasArea(quad)) return null;

  const made = await context.get().catch(() => null);
  if (!made) return null;
  const { gl, resources, sources } = made;
  const input = { sourceKey, source, photo, quad, maps };
  const set = getSourceTextureSet(gl, resources, sources, input);
  if (!set) {
    logger.warn('composeMockupGl: photo texture upload failed', { id });
    return null;
  }
  const print = getPatternTexture(made, patternKey, pattern);
  if (!print) {
    logger.warn('composeMockupGl: pattern texture upload failed', { id });
    return null;
  }
  const corners = cornersOnPhoto(quad, photoSize);
  const pixels = draw(made, source, set, print, { output, corners, printAspect });
  // Every pixel drawn is opaque, so a clear one is what a lost context gives.
  if (!pixels || pixels[3] === 0) {
    logger.warn('composeMockupGl: nothing was drawn', { id });
    await context.forget(made);
    return null;
  }
  return imageFromPixels(pixels, output.width, output.height);
}

type Size = { width: number; height: number };

export function outputSize({ width, height }: Size, maxLongEdge: number): Size {
  const scale = maxLongEdge > 0 ? maxLongEdge / Math.max(width, height) : 1;
  if (scale >= 1) return { width, height };
  const scaled = (side: number) => Math.max(1, Math.round(side * scale));
  return { width: scaled(width), height: scaled(height) };
}

function hasArea({ tl, tr, bl }: Quad): boolean {
  const area = (tr[0] - tl[0]) * (bl[1] - tl[1]) - (tr[1] - tl[1]) * (bl[0] - tl[0]);
  return Number.isFinite(area) && area !== 0;
}

type Corners = Record<'tl' | 'tr' | 'br' | 'bl', Point>;

/** From 0 to 1 over the photo. */
function cornersOnPhoto({ tl, tr, br, bl }: Quad, { width, height }: Size): Corners {
  const share = ([x, y]: Point): Point => [x / width, y / height];
  return { tl: share(tl), tr: share(tr), br: share(br), bl: share(bl) };
}

type Drawing = { output: Size; corners: Corners; printAspect: number };

function draw(
  made: CompositorContext,
  source: MockupSource,
  { photo, maps, derivedUniforms, ...set }: SourceTextureSet,
  print: WebGLTexture,
  { output, corners, printAspect }: Drawing,
): Uint8Array | null {
  const { gl, program, mesh, resources } = made;
  const fuses = resolveClothFusion(source);
  const profile = profileOf(source);
  const light = fuses && profile.fuseLight ? (maps.light ?? set.derivedLight) : maps.light;
  const photoLow = fuses ? (maps.photoLow ?? set.derivedPhotoLow) : undefined;
  const samplers = {
    uPhoto: photo,
    uPattern: print,
    uDisplace: maps.displace ?? neutralTexture(made, 'midGray'),
    uWrinkleDisplace: maps.wrinkle ?? neutralTexture(made, 'midGray'),
    uLight: light ?? neutralTexture(made, 'white'),
    uShading: neutralTexture(made, 'midGray'),
    uSmoothField: maps.smooth ?? neutralTexture(made, 'midGray'),
    uHairMask: maps.hair ?? neutralTexture(made, 'black'),
    uClothMask: set.derivedCloth ?? maps.cloth ?? neutralTexture(made, 'white'),
    uPhotoLow: photoLow ?? neutralTexture(made, 'midGray'),
  };
  const shadow = source.shadow?.strength ?? FLAT_SHADOW_DEFAULT.strength;
  const values: UniformValues = {
    uStrength: profile.strength,
    uDispSign: 1,
    uDepthWrap: profile.depthWrap,
    uGradientWarp: profile.gradientWarp,
    uWrinkleStrength: profile.wrinkleStrength,
    uSmoothWarp: profile.smoothWarp,
    uPrintCenterUV: derivedUniforms.printCenterUV,
    uQuadTL: corners.tl,
    uQuadTR: corners.tr,
    uQuadBL: corners.bl,
    uGarmentRGB: derivedUniforms.garmentRGB,
    uPhotoSize: [output.width, output.height],
    uShadingP10: derivedUniforms.shadingP10,
    uShadingP90: derivedUniforms.shadingP90,
    uFreqSep: photoLow ? profile.fabricStrength : 0,
    uEnvRGB: derivedUniforms.sceneRGB,
    uTint: 0.5,
    uSceneBrightness: 1,
    uLift: 0,
    uLightStrength: fuses ? derivedUniforms.lightStrength : shadow,
    uFoldShade: profile.foldShade,
    uFoldShadeFloor: profile.foldShadeFloor,
    uPixelDisplace: photoLow ? profile.pixelDisplace : 0,
    uFoldEdge: profile.foldEdge,
    uFoldBand: profile.foldEdgeBand,
    uPrintEdge: profile.printEdge,
    uDarkGrain: profile.darkGrain,
    uPatCenter: [0.5, 0.5],
    uPatSize: [1, 1],
    uPatRotation: 0,
    uPrintAspect: printAspect,
  };

  return renderPixels(gl, { ...output, samplers: SAMPLERS }, () => {
    drawPhoto(gl, resources, photo, output);
    // Most of the photo lies beyond the print, and the compositor costs many times a plain copy.
    const box = boxAround(corners, output);
    gl.enable(gl.SCISSOR_TEST);
    try {
      gl.scissor(box.x, box.y, box.width, box.height);
      gl.useProgram(program.program);
      bindSamplers(gl, program, samplers);
      setUniforms(gl, program, values);
      gl.bindVertexArray(mesh.vertices);
      gl.drawElements(gl.TRIANGLES, mesh.count, gl.UNSIGNED_SHORT, 0);
    } finally {
      gl.disable(gl.SCISSOR_TEST);
    }
  });
}

function drawPhoto(
  gl: Gl,
  { programs: { photo: program }, frame }: DeriveResources,
  texture: WebGLTexture,
  { width, height }: Size,
): void {
  gl.useProgram(program.program);
  bindSamplers(gl, program, { uTex: texture });
  setUniforms(gl, program, { uSize: [width, height] });
  drawFrame(gl, frame);
}

/** The print with room for all that can move it, in pixels of the result. */
function boxAround({ tl, tr, br, bl }: Corners, { width, height }: Size) {
  const margin = 0.03 * width + 10;
  const range = (axis: 0 | 1, size: number) => {
    const places = [tl, tr, br, bl].map((corner) => corner[axis] * size);
    const start = Math.max(0, Math.floor(Math.min(...places) - margin));
    const end = Math.min(size, Math.ceil(Math.max(...places) + margin));
    return [start, Math.max(0, end - start)] as const;
  };
  const [x, boxWidth] = range(0, width);
  const [y, boxHeight] = range(1, height);
  return { x, y, width: boxWidth, height: boxHeight };
}

function profileOf(source: MockupSource): UniformProfile {
  const hasBodyRect = Boolean(source.bodyRect);
  if (!usesModelProfile(source)) {
    const clothFusion = resolveClothFusion(source);
    return flatUniformProfile({ shadow: source.shadow, hasBodyRect, clothFusion });
  }
  const { category, lateralWrap } = source;
  const depthWrapForCategory = () => DEFAULT_DEPTH_WRAP;
  return modelUniformProfile({ category, lateralWrap, hasBodyRect, depthWrapForCategory });
}

function neutralTexture({ gl, neutral }: CompositorContext, colour: NeutralColour): WebGLTexture {
  const known = neutral.get(colour);
  if (known) return known;
  const pixels = new Uint8Array(NEUTRAL[colour]);
  const texture = createTexture(gl, { width: 1, height: 1, pixels, isSmooth: false });
  neutral.set(colour, texture);
  return texture;
}

function getPatternTexture(
  { gl, patterns }: CompositorContext,
  key: string,
  pattern: SkImage,
): WebGLTexture | null {
  const texture = patterns.get(key) ?? uploadPattern(gl, pattern);
  if (!texture) return null;
  patterns.delete(key);
  patterns.set(key, texture);
  for (const [oldest, unused] of patterns) {
    if (patterns.size <= PATTERNS_KEPT) break;
    patterns.delete(oldest);
    gl.deleteTexture(unused);
  }
  return texture;
}

/** A print is often much larger than its place on the photo, and would flicker without smaller copies. */
function uploadPattern(gl: Gl, pattern: SkImage): WebGLTexture | null {
  const pixels = readForGl(gl, pattern, true);
  if (!pixels) return null;
  const texture = createTexture(gl, { width: pattern.width(), height: pattern.height(), pixels });
  gl.generateMipmap(gl.TEXTURE_2D);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR_MIPMAP_LINEAR);
  const anisotropy = findAnisotropy(gl);
  if (anisotropy) {
    const most = (gl.getParameter(anisotropy.MAX_TEXTURE_MAX_ANISOTROPY_EXT) as number) || 1;
    const amount = Math.min(MOST_ANISOTROPY, most);
    gl.texParameterf(gl.TEXTURE_2D, anisotropy.TEXTURE_MAX_ANISOTROPY_EXT, amount);
  }
  submitGlBatch(gl);
  return texture;
}

const anisotropies = new WeakMap<Gl, EXT_texture_filter_anisotropic | null>();

function findAnisotropy(gl: Gl): EXT_texture_filter_anisotropic | null {
  const known = anisotropies.get(gl);
  if (known !== undefined) return known;
  const found =
    gl.getExtension('EXT_texture_filter_anisotropic') ??
    gl.getExtension('MOZ_EXT_texture_filter_anisotropic') ??
    gl.getExtension('WEBKIT_EXT_texture_filter_anisotropic') ??
    null;
  if (!found) {
    logger.info('mockup pattern: EXT_texture_filter_anisotropic unavailable, mipmap-only');
  }
  anisotropies.set(gl, found);
  return found;
}

/** Frees what the photographs and prints take on the GPU. Never fails. */
export async function disposeMockupTextureCaches(): Promise<void> {
  try {
    const made = await context.peek();
    if (!made) return;
    const { gl, sources, patterns, neutral } = made;
    const sourceCount = sources.size;
    const sourceMiB = toMiB(sources.estimatedBytes);
    const patternCount = patterns.size;
    unbindSamplers(gl, SAMPLERS);
    sources.clear();
    for (const texture of [...patterns.values(), ...neutral.values()]) gl.deleteTexture(texture);
    patterns.clear();
    neutral.clear();
    submitGlBatch(gl);
    logger.debug('mockup texture caches disposed', { sourceCount, sourceMiB, patternCount });
  } catch (error) {
    logger.debug('mockup texture cache disposal skipped', { error });
  }
}
