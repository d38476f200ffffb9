import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';

import type { Gl } from './gl-context';
import { createTexture, drawOnto } from './gl-pictures';
import {
  bindSamplers,
  createFrame,
  createVertices,
  drawFrame,
  FRAME_VERTEX,
  type GlProgram,
  linkProgram,
  setUniforms,
  type UniformValues,
} from './gl-program';
import type { Point } from './quad';
import type { ShadingStretch } from './quad-luma';
import { triangulatePolygon } from './triangulate-polygon';

/** Maps have at most this many pixels on their longer side, however large the photo is. */
export const DERIVE_WORK_EDGE = 768;
export const BODY_MASK_WIDTH = 512;

const BLUR_MAX_RADIUS = 192;
const BODY_MASK_SIGMA = 6;

const fragment = (body: string) => `#version 300 es
precision highp float;
precision highp sampler2D;
in vec2 vUv;
out vec4 colour;
float luma(vec3 rgb) { return 255.0 * dot(rgb, vec3(0.299, 0.587, 0.114)); }
${body}`;

const FRAGMENTS = {
  // Two neighbours at a time: a look between them gives both, weighted by where it lies.
  blur: fragment(`
uniform sampler2D uTex;
uniform vec2 uDir;
uniform float uSigma;
uniform float uRadius;
float weight(float t) { return t > uRadius ? 0.0 : exp(-t * t / (2.0 * uSigma * uSigma)); }
void main() {
  vec4 sum = texture(uTex, vUv);
  float total = 1.0;
  for (float t = 1.0; t <= ${BLUR_MAX_RADIUS}.0; t += 2.0) {
    if (t > uRadius) break;
    float next = weight(t + 1.0);
    float both = weight(t) + next;
    if (both <= 0.0) break;
    vec2 offset = (t + next / both) * uDir;
    sum += both * (texture(uTex, vUv + offset) + texture(uTex, vUv - offset));
    total += 2.0 * both;
  }
  colour = sum / total;
}`),
  stretch: fragment(`
uniform sampler2D uTex;
uniform float uStretchP10;
uniform float uStretchScale;
void main() {
  vec4 texel = texture(uTex, vUv);
  float level = luma(texel.rgb);
  float target = 10.0 + (level - uStretchP10) * uStretchScale;
  colour = vec4(clamp(texel.rgb * target / max(level, 1.0), 0.0, 1.0), texel.a);
}`),
  shading: fragment(`
uniform sampler2D uSmall;
uniform sampler2D uLarge;
void main() {
  float around = luma(texture(uLarge, vUv).rgb);
  float darker = (luma(texture(uSmall, vUv).rgb) - around) / max(around, 40.0);
  float value = clamp(floor(128.5 + 256.0 * darker), 0.0, 128.0) / 255.0;
  colour = vec4(vec3(value), 1.0);
}`),
  light: fragment(`
uniform sampler2D uShading;
void main() { colour = vec4(vec3(clamp(2.0 * texture(uShading, vUv).r, 0.0, 1.0)), 1.0); }`),
  multiply: fragment(`
uniform sampler2D uA;
uniform sampler2D uB;
void main() { colour = texture(uA, vUv) * texture(uB, vUv); }`),
  white: fragment('void main() { colour = vec4(1.0); }'),
  copy: fragment(`
uniform sampler2D uTex;
void main() { colour = texture(uTex, vUv); }`),
  // Exactly the photo's pixels: coordinates between corners would be off by a little.
  photo: fragment(`
uniform sampler2D uTex;
uniform vec2 uSize;
void main() { colour = vec4(texture(uTex, gl_FragCoord.xy / uSize).rgb, 1.0); }`),
};
type ProgramName = keyof typeof FRAGMENTS;

/** Begins the text of each failure. */
const NAME = 'derive-maps';

export type DeriveResources = {
  programs: Record<ProgramName, GlProgram>;
  frame: WebGLVertexArrayObject;
  framebuffer: WebGLFramebuffer;
};

export function initDeriveMaps(gl: Gl): DeriveResources {
  const programs = Object.entries(FRAGMENTS).map(([name, text]) => {
    const stages = { vertex: FRAME_VERTEX, fragment: text, name: NAME };
    return [name, linkProgram(gl, stages)] as const;
  });
  const frame = createFrame(gl);
  if (!frame) throw new Error(`${NAME}: createVertexArray failed`);
  return {
    programs: Object.fromEntries(programs) as Record<ProgramName, GlProgram>,
    frame,
    framebuffer: gl.createFramebuffer(),
  };
}

type Size = { width: number; height: number };

/** Draws into a new texture, which the caller deletes. */
function pass(
  gl: Gl,
  { programs, frame, framebuffer }: DeriveResources,
  name: ProgramName,
  size: Size,
  inputs: Record<string, WebGLTexture>,
  values: UniformValues = {},
): WebGLTexture {
  const texture = createTexture(gl, { ...size, name: NAME });
  const program = programs[name];
  gl.useProgram(program.program);
  bindSamplers(gl, program, inputs);
  setUniforms(gl, program, values);
  drawOnto(gl, framebuffer, { texture, ...size });
  drawFrame(gl, frame);
  return texture;
}

function gaussianBlur(
  gl: Gl,
  resources: DeriveResources,
  source: WebGLTexture,
  size: Size,
  sigma: number,
): WebGLTexture {
  const values = { uSigma: sigma, uRadius: Math.min(Math.ceil(3 * sigma), BLUR_MAX_RADIUS) };
  const along = (texture: WebGLTexture, uDir: [number, number]) =>
    pass(gl, resources, 'blur', size, { uTex: texture }, { ...values, uDir });
  const across = along(source, [1 / size.width, 0]);
  const blurred = along(across, [0, 1 / size.height]);
  gl.deleteTexture(across);
  return blurred;
}

/** The size at which maps of a photo are made. */
export function workSize({ width, height }: Size): Size {
  const scale = Math.min(1, DERIVE_WORK_EDGE / Math.max(width, height));
  const scaled = (side: number) => (scale < 1 ? Math.max(1, Math.round(side * scale)) : side);
  return { width: scaled(width), height: scaled(height) };
}

export type DerivedMaps = { light: WebGLTexture; photoLow: WebGLTexture };

/**
 * Reads off a photo what its server did not send: where folds and shadows darken the cloth, and the
 * photo without its fine detail.
 */
export function deriveLightAndPhotoLow(
  gl: Gl,
  resources: DeriveResources,
  photo: WebGLTexture,
  photoSize: Size,
  stretch?: ShadingStretch,
): DerivedMaps {
  const size = workSize(photoSize);
  const short = Math.min(size.width, size.height);
  const sigma = (least: number, share: number) => Math.max(least, Math.round(share * short));
  const blur = (texture: WebGLTexture, amount: number) =>
    gaussianBlur(gl, resources, texture, size, amount);

  const isSmaller = size.width !== photoSize.width || size.height !== photoSize.height;
  const work = isSmaller ? pass(gl, resources, 'copy', size, { uTex: photo }) : photo;
  const folds = stretch?.active
    ? pass(
        gl,
        resources,
        'stretch',
        size,
        { uTex: work },
        { uStretchP10: stretch.p10, uStretchScale: stretch.scale },
      )
    : work;

  const uSmall = blur(folds, sigma(3, 0.004));
  const uLarge = blur(folds, sigma(40, 0.1));
  const rough = pass(gl, resources, 'shading', size, { uSmall, uLarge });
  const uShading = blur(rough, sigma(2, 0.002));
  const light = pass(gl, resources, 'light', size, { uShading });
  const photoLow = blur(work, sigma(2, 0.005));

  for (const texture of [uSmall, uLarge, rough, uShading]) gl.deleteTexture(texture);
  if (folds !== work) gl.deleteTexture(folds);
  if (work !== photo) gl.deleteTexture(work);
  return { light, photoLow };
}

type BodyRect = NonNullable<MockupSource['bodyRect']>;

const isRectangle = (body: BodyRect): body is [number, number, number, number] =>
  typeof body[0] === 'number';

function outline(body: BodyRect): Point[] {
  if (!isRectangle(body)) return body;
  const [x, y, width, height] = body;
  return [
    [x, y],
    [x + width, y],
    [x + width, y + height],
    [x, y + height],
  ];
}

/** White over the garment, with a soft edge. None for a shape without an area. */
export function buildBodyRectMask(
  gl: Gl,
  resources: DeriveResources,
  body: BodyRect,
  photo: Size,
): WebGLTexture | null {
  const points = outline(body);
  const triangles = triangulatePolygon(points);
  if (triangles.length === 0) return null;
  const height = Math.max(1, Math.round((BODY_MASK_WIDTH * photo.height) / photo.width));
  const size = { width: BODY_MASK_WIDTH, height };

  const { program } = resources.programs.white;
  const corners = triangles.flatMap((index) => {
    const [x, y] = points[index]!;
    return [x / photo.width, y / photo.height];
  });
  const buffer = gl.createBuffer();
  const vertices = createVertices(gl, new Float32Array(corners), buffer);
  const sharp = createTexture(gl, { ...size, name: NAME });
  gl.useProgram(program);
  drawOnto(gl, resources.framebuffer, { texture: sharp, ...size });
  gl.clearColor(0, 0, 0, 1);
  gl.clear(gl.COLOR_BUFFER_BIT);
  gl.drawArrays(gl.TRIANGLES, 0, triangles.length);
  gl.bindVertexArray(null);
  gl.deleteVertexArray(vertices);
  gl.deleteBuffer(buffer);

  const soft = gaussianBlur(gl, resources, sharp, size, BODY_MASK_SIGMA);
  gl.deleteTexture(sharp);
  return soft;
}

/** Where both masks are white. Their sizes may differ. */
export const intersectMasks = (
  gl: Gl,
  resources: DeriveResources,
  cloth: WebGLTexture,
  body: WebGLTexture,
  size: Size,
): WebGLTexture => pass(gl, resources, 'multiply', size, { uA: cloth, uB: body });
