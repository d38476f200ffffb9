export const INK = '#1B1720';

/**
 * Draws shapes that are given as SVG paths. A sticker is drawn twice: first with a pen that has an
 * edge, which leaves the silhouette of everything in one colour, then with a plain one on top.
 */
export function createPen(context: CanvasRenderingContext2D, edge?: Edge) {
  const { a, b } = context.getTransform();
  const wholeScale = Math.hypot(a, b);
  /** The edge is as wide around small things as around large ones. */
  const edgeWidth = () => {
    const { a: across, b: down } = context.getTransform();
    return edge ? (2 * edge.width * wholeScale) / Math.hypot(across, down) : 0;
  };

  function line(path: string, width = 15, colour = INK): void {
    context.lineWidth = width + edgeWidth();
    context.strokeStyle = edge?.colour ?? colour;
    context.stroke(new Path2D(path));
  }
  function fill(path: string, colour: string): void {
    context.fillStyle = edge?.colour ?? colour;
    context.fill(new Path2D(path));
    if (edge) line(path, 0);
  }

  context.lineJoin = 'round';
  context.lineCap = 'round';
  return {
    context,
    edge,
    line,
    fill,
    shape(path: string, colour: string, width = 15): void {
      fill(path, colour);
      line(path, width);
    },
    /** Several shapes that look like one: the outline runs around all of them together. */
    union(paths: string[], colour: string, width = 15): void {
      for (const path of paths) line(path, 2 * width);
      for (const path of paths) fill(path, colour);
    },
    /** Draws in a place of its own: moved, then turned, then scaled. */
    at({ x = 0, y = 0, scale = 1, turn = 0, mirrored = false }: Place, draw: () => void): void {
      context.save();
      context.translate(x, y);
      context.rotate((turn * Math.PI) / 180);
      context.scale(mirrored ? -scale : scale, scale);
      draw();
      context.restore();
    },
  };
}

export type Edge = { width: number; colour: string };
export type Place = { x?: number; y?: number; scale?: number; turn?: number; mirrored?: boolean };
export type Pen = ReturnType<typeof createPen>;

export const circle = (x: number, y: number, radius: number) => ellipse(x, y, radius, radius);
export const ellipse = (x: number, y: number, across: number, down: number) =>
  `M${x - across} ${y}a${across} ${down} 0 1 0 ${2 * across} 0a${across} ${down} 0 1 0 ${-2 * across} 0Z`;
export const box = (x: number, y: number, width: number, height: number, corner = 0) =>
  `M${x + corner} ${y}h${width - 2 * corner}a${corner} ${corner} 0 0 1 ${corner} ${corner}` +
  `v${height - 2 * corner}a${corner} ${corner} 0 0 1 ${-corner} ${corner}` +
  `h${2 * corner - width}a${corner} ${corner} 0 0 1 ${-corner} ${-corner}` +
  `v${2 * corner - height}a${corner} ${corner} 0 0 1 ${corner} ${-corner}Z`;
