import { AlphaType, ColorType, Skia, type SkImage } from '@shopify/react-native-skia';

import { type Gl, submitGlBatch } from './gl-context';
import { unbindSamplers } from './gl-program';

/** Rows from the top, four bytes for each pixel; null for a picture that cannot be a texture. */
export function readForGl(gl: Gl, image: SkImage, premultiplied = false): Uint8Array | null {
  const [width, height] = [image.width(), image.height()];
  // A larger texture stays black without a word, and its pixels could fill the memory.
  if (!(width > 0 && height > 0) || Math.max(width, height) > maxTextureSize(gl)) return null;
  const pixels = image.readPixels(0, 0, {
    width,
    height,
    colorType: ColorType.RGBA_8888,
    alphaType: premultiplied ? AlphaType.Premul : AlphaType.Unpremul,
  });
  return pixels instanceof Uint8Array ? pixels : null;
}

const limits = new WeakMap<Gl, number>();

export function maxTextureSize(gl: Gl): number {
  const limit = limits.get(gl) ?? (gl.getParameter(gl.MAX_TEXTURE_SIZE) as number);
  limits.set(gl, limit);
  return limit;
}

/** The caller releases it. */
export function imageFromPixels(pixels: Uint8Array, width: number, height: number): SkImage | null {
  const data = Skia.Data.fromBytes(pixels);
  try {
    const info = { width, height, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Unpremul };
    return Skia.Image.MakeImage(info, data, width * 4);
  } finally {
    data.dispose();
  }
}

type TextureOptions = {
  width: number;
  height: number;
  pixels?: Uint8Array;
  isSmooth?: boolean;
  /** Begins the text of a failure. */
  name?: string;
};

/** Without pixels the texture is empty, to be drawn on. */
export function createTexture(
  gl: Gl,
  { width, height, pixels, isSmooth = true, name }: TextureOptions,
): WebGLTexture {
  const texture = gl.createTexture();
  if (!texture) throw new Error(`${name ? `${name}: ` : ''}createTexture failed`);
  const filter = isSmooth ? gl.LINEAR : gl.NEAREST;
  gl.bindTexture(gl.TEXTURE_2D, texture);
  const size = [width, height, 0] as const;
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, ...size, gl.RGBA, gl.UNSIGNED_BYTE, pixels ?? null);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, filter);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MAG_FILTER, filter);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_S, gl.CLAMP_TO_EDGE);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_WRAP_T, gl.CLAMP_TO_EDGE);
  return texture;
}

/** Everything drawn from now on lands in the texture. */
export function drawOnto(
  gl: Gl,
  framebuffer: WebGLFramebuffer,
  { texture, width, height }: { texture: WebGLTexture | null; width: number; height: number },
): void {
  gl.bindFramebuffer(gl.FRAMEBUFFER, framebuffer);
  gl.framebufferTexture2D(gl.FRAMEBUFFER, gl.COLOR_ATTACHMENT0, gl.TEXTURE_2D, texture, 0);
  gl.viewport(0, 0, width, height);
}

/**
 * Draws a picture and reads it back, without a wait between, so that the work of two callers never
 * mixes. Nothing stays bound, even when the drawing throws. Null when there was no memory for it, or
 * for one of the textures that it uses.
 */
export function renderPixels(
  gl: Gl,
  { width, height, samplers }: { width: number; height: number; samplers: number },
  draw: () => void,
): Uint8Array | null {
  const texture = createTexture(gl, { width, height, isSmooth: false });
  const framebuffer = gl.createFramebuffer();
  try {
    drawOnto(gl, framebuffer, { texture, width, height });
    gl.clearColor(0, 0, 0, 0);
    gl.clear(gl.COLOR_BUFFER_BIT);
    draw();
    // Up to this one, errors are mistakes in a call. Those above tell of memory and lost contexts.
    if (gl.getError() > gl.INVALID_OPERATION) return null;
    const pixels = new Uint8Array(width * height * 4);
    gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, pixels);
    return pixels;
  } finally {
    gl.bindFramebuffer(gl.FRAMEBUFFER, null);
    gl.bindVertexArray(null);
    unbindSamplers(gl, samplers);
    gl.deleteFramebuffer(framebuffer);
    gl.deleteTexture(texture);
    submitGlBatch(gl);
  }
}
