/*
 * Recolours an image through a three-dimensional colour table on the GPU and reads the result back
 * as a new image. The GL context holds the program, the frame and the tables uploaded so far, so a
 * call normally uploads just its own image, draws once and deletes that texture again. Whatever
 * goes wrong with the context, the table or the reading of pixels ends in null. A result that came
 * back empty also makes the context be given up.
 */
import type { SkImage } from '@shopify/react-native-skia';

import { getLogger } from '@/lib/logger';

import { type Gl, keepGlContext } from './gl-context';
import { createTexture, imageFromPixels, readForGl, renderPixels } from './gl-pictures';
import {
  bindSamplers,
  createFrame,
  drawFrame,
  FRAME_VERTEX,
  type GlProgram,
  linkProgram,
  setUniforms,
} from './gl-program';
import { DEFAULT_PROOF_LUT_URL, loadProofLut } from './proof-lut';

const PROOF_FRAGMENT = `#version 300 es
precision highp float;
precision highp sampler2D;
precision highp sampler3D;
in vec2 vUv;
out vec4 colour;
uniform sampler2D uImage;
uniform sampler3D uLut;
uniform float uDarken;
void main() {
  vec4 ink = texture(uImage, vUv);
  colour = vec4(texture(uLut, ink.rgb).rgb * (1.0 - uDarken), ink.a);
}`;

/**
 * Kept apart from the unit of uImage, because a 2D and a 3D sampler may not share one in a draw.
 */
const LUT_UNIT = 1;

type ProofContext = {
  gl: Gl;
  program: GlProgram;
  frame: WebGLVertexArrayObject;
  /**
   * Tables on the GPU by their full address. The textures belong to this context and are of no use
   * in another.
   */
  luts: Map<string, WebGLTexture>;
};

const logger = getLogger('UI');

const context = keepGlContext<ProofContext>((gl) => {
  if (typeof gl.texImage3D !== 'function') {
    logger.warn('CMYK GL proof: WebGL2 texImage3D unavailable, GL proof disabled');
    return null;
  }
  const program = linkProgram(gl, { vertex: FRAME_VERTEX, fragment: PROOF_FRAGMENT });
  gl.useProgram(program.program);
  // A uniform stays with its program, so the unit is set once here; the program has to be in use
  // for it.
  gl.uniform1i(gl.getUniformLocation(program.program, 'uLut'), LUT_UNIT);
  return { gl, program, frame: createFrame(gl), luts: new Map() };
}, 'CMYK GL proof init failed');

type ProofOptions = {
  /** How much darker the print comes out, from 0 to 1. */
  darken?: number;
  /** The table of colours; the usual one if absent. */
  lutUrl?: string | null;
};

/**
 * Shows a design in the colours of its print, as a new image that the caller releases. Null means
 * that the caller goes on with the image it has.
 */
export async function proofPattern(
  image: SkImage,
  { darken = 0, lutUrl }: ProofOptions = {},
): Promise<SkImage | null> {
  if (!(image.width() > 0 && image.height() > 0)) return null;
  // A context that fails to come is treated like one that is unavailable.
  const made = await context.get().catch(() => null);
  const lut = made && (await getLutTexture(made, lutUrl || DEFAULT_PROOF_LUT_URL));
  if (!lut) return null;
  const { gl } = made;
  const pixels = readForGl(gl, image);
  if (!pixels) return null;
  const [width, height] = [image.width(), image.height()];
  // The output is as large as the image, so each pixel meets one texel and needs no smoothing.
  const uImage = createTexture(gl, { width, height, pixels, isSmooth: false });
  try {
    const proofed = renderPixels(gl, { width, height, samplers: LUT_UNIT }, () =>
      draw(made, uImage, lut, darken),
    );
    // A failed read-back and a vanished picture are handled alike: both cost the context, with its
    // tables.
    if (proofed && !hasVanished(pixels, proofed)) return imageFromPixels(proofed, width, height);
    await context.forget(made);
    return null;
  } finally {
    gl.deleteTexture(uImage);
  }
}

function draw(
  { gl, program, frame }: ProofContext,
  uImage: WebGLTexture,
  lut: WebGLTexture,
  darken: number,
): void {
  gl.useProgram(program.program);
  bindSamplers(gl, program, { uImage });
  gl.activeTexture(gl.TEXTURE0 + LUT_UNIT);
  gl.bindTexture(gl.TEXTURE_3D, lut);
  // Held within 0 to 1, since the shader multiplies by 1 - uDarken: 0.25 leaves three quarters of
  // each colour, and 1.4 counts as 1, which is black.
  setUniforms(gl, program, { uDarken: Math.min(1, Math.max(0, darken)) });
  drawFrame(gl, frame);
}

/** A lost context gives empty pixels without a word. */
function hasVanished(before: Uint8Array, after: Uint8Array): boolean {
  // The shader hands alpha on unchanged, so the first pixel that was not fully transparent settles
  // it. An image without such a pixel proves nothing and counts as intact.
  for (let alpha = 3; alpha < before.length; alpha += 4) {
    if (before[alpha]! > 0) return after[alpha] === 0;
  }
  return false;
}

/** Kept for as long as the context is. */
async function getLutTexture(
  { gl, luts }: ProofContext,
  lutUrl: string,
): Promise<WebGLTexture | null> {
  const known = luts.get(lutUrl);
  if (known) return known;
  try {
    const { gridSize, data } = await loadProofLut(lutUrl);
    const most = gl.getParameter(gl.MAX_3D_TEXTURE_SIZE) as number;
    // GL would merely note an error for too large a texture; throwing here gets it logged and
    // answered with null.
    if (gridSize > most) throw new Error(`A table of ${gridSize} is above the limit of ${most}`);
    // Looked up again because another call may have uploaded the same table during the await.
    // Otherwise its texture would be replaced in the map and never deleted.
    const texture = luts.get(lutUrl) ?? uploadLut(gl, gridSize, data);
    luts.set(lutUrl, texture);
    return texture;
  } catch (error) {
    // Whoever has a signed address can read what it leads to.
    logger.warn('CMYK LUT load failed', { lutUrl: lutUrl.split('?')[0], error });
    return null;
  }
}

/**
 * Expects four bytes for each grid point: a grid of 33 takes 33 * 33 * 33 * 4 = 143748 bytes.
 */
function uploadLut(gl: Gl, gridSize: number, data: Uint8Array): WebGLTexture {
  const texture = gl.createTexture();
  gl.activeTexture(gl.TEXTURE0 + LUT_UNIT);
  gl.bindTexture(gl.TEXTURE_3D, texture);
  // The default filter wants mipmaps, and without them the texture would count as incomplete.
  // LINEAR also blends between neighbouring grid points.
  gl.texParameteri(gl.TEXTURE_3D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  gl.texParameteri(gl.TEXTURE_3D, gl.TEXTURE_MAG_FILTER, gl.LINEAR);
  // With the default repeat, colours at one end of the table would blend with those at the other.
  for (const side of [gl.TEXTURE_WRAP_S, gl.TEXTURE_WRAP_T, gl.TEXTURE_WRAP_R]) {
    gl.texParameteri(gl.TEXTURE_3D, side, gl.CLAMP_TO_EDGE);
  }
  const size = [gridSize, gridSize, gridSize, 0] as const;
  gl.texImage3D(gl.TEXTURE_3D, 0, gl.RGBA8, ...size, gl.RGBA, gl.UNSIGNED_BYTE, data);
  // Back to unit 0, so that later binds do not land on the table's unit.
  gl.activeTexture(gl.TEXTURE0);
  return texture;
}
