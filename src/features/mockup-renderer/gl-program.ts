import type { Gl } from './gl-context';

/** A program with its uniforms, each of which is looked up once: on Android a look-up waits. */
export type GlProgram = {
  program: WebGLProgram;
  locations: Map<string, WebGLUniformLocation | null>;
};

type Stages = {
  vertex: string;
  fragment: string;
  /** Begins the text of a failure. */ name?: string;
};

export function linkProgram(gl: Gl, { vertex, fragment, name }: Stages): GlProgram {
  const prefix = name ? `${name} ` : '';
  const program = gl.createProgram();
  if (!program) throw new Error(`${name ? `${name}: ` : ''}createProgram failed`);
  for (const [kind, text] of [
    [gl.VERTEX_SHADER, vertex],
    [gl.FRAGMENT_SHADER, fragment],
  ] as const) {
    const shader = gl.createShader(kind);
    if (!shader) throw new Error(`${name ? `${name}: ` : ''}createShader failed`);
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    if (!gl.getShaderParameter(shader, gl.COMPILE_STATUS)) {
      throw new Error(`${prefix}shader compile: ${gl.getShaderInfoLog(shader)}`);
    }
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  if (!gl.getProgramParameter(program, gl.LINK_STATUS)) {
    throw new Error(`${prefix}program link: ${gl.getProgramInfoLog(program)}`);
  }
  return { program, locations: new Map() };
}

function locate(gl: Gl, { program, locations }: GlProgram, name: string) {
  let location = locations.get(name);
  if (location === undefined) {
    location = gl.getUniformLocation(program, name);
    locations.set(name, location);
  }
  return location;
}

export type UniformValues = Record<string, number | readonly number[]>;

/** Sets what the program has; on Android a value without a place would end up in another uniform. */
export function setUniforms(gl: Gl, program: GlProgram, values: UniformValues): void {
  for (const [name, value] of Object.entries(values)) {
    const location = locate(gl, program, name);
    if (!location) continue;
    if (typeof value === 'number') gl.uniform1f(location, value);
    else if (value.length === 2) gl.uniform2f(location, value[0]!, value[1]!);
    else gl.uniform3f(location, value[0]!, value[1]!, value[2]!);
  }
}

/** Gives each sampler a texture unit, in their order. */
export function bindSamplers(
  gl: Gl,
  program: GlProgram,
  textures: Record<string, WebGLTexture>,
): void {
  Object.entries(textures).forEach(([name, texture], unit) => {
    gl.activeTexture(gl.TEXTURE0 + unit);
    gl.bindTexture(gl.TEXTURE_2D, texture);
    const location = locate(gl, program, name);
    if (location) gl.uniform1i(location, unit);
  });
}

/** What stays bound would surface in a later pass, far from its cause. */
export function unbindSamplers(gl: Gl, count: number): void {
  for (let unit = count - 1; unit >= 0; unit -= 1) {
    gl.activeTexture(gl.TEXTURE0 + unit);
    gl.bindTexture(gl.TEXTURE_2D, null);
  }
}

/** Two triangles over everything. Texture coordinates and rows of the target run the same way. */
export const FRAME_VERTEX = `#version 300 es
precision highp float;
layout(location = 0) in vec2 aUv;
out vec2 vUv;
void main() {
  vUv = aUv;
  gl_Position = vec4(aUv * 2.0 - 1.0, 0.0, 1.0);
}`;

export function createFrame(gl: Gl): WebGLVertexArrayObject {
  return createVertices(gl, new Float32Array([0, 0, 1, 0, 0, 1, 1, 1]));
}

/** Pairs of numbers for the first attribute of a program. */
export function createVertices(
  gl: Gl,
  points: Float32Array,
  buffer = gl.createBuffer(),
): WebGLVertexArrayObject {
  const vertices = gl.createVertexArray();
  gl.bindVertexArray(vertices);
  gl.bindBuffer(gl.ARRAY_BUFFER, buffer);
  gl.bufferData(gl.ARRAY_BUFFER, points, gl.STATIC_DRAW);
  gl.enableVertexAttribArray(0);
  gl.vertexAttribPointer(0, 2, gl.FLOAT, false, 0, 0);
  return vertices;
}

export function drawFrame(gl: Gl, frame: WebGLVertexArrayObject): void {
  gl.bindVertexArray(frame);
  gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
}
