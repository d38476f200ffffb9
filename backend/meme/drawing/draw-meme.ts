import { drawFigure, drawPaws } from './figure';
import type { Ground, Look, SlotValues, Stage, Words } from './look';
import { box, circle, createPen, INK, type Pen } from './pen';
import { fitWords } from './words';

/** The sides of the square on which memes are designed. */
export const SIDE = 1000;

const HALO = 0.2;
const STICKER_EDGE = { width: 22, colour: '#FFFFFF' };
/** Keeps a white sticker visible on white cloth. */
const CUT_LINE = { width: 25, colour: '#C9CFD6' };

/** Both fonts have one weight only here, and a browser would thicken them for any other. */
const FACES = {
  heavy: '400 {size}px Anton, "Noto Sans SC Variable", sans-serif',
  comic: '400 {size}px "ZCOOL KuaiLe", "Noto Sans SC Variable", sans-serif',
};

type Options = {
  /** Draws the places of the texts, so that people find what they can change. */
  editing?: boolean;
};

/** Paints a meme onto the square from 0 to 1000 of the context's own units. */
export function drawMeme(
  context: CanvasRenderingContext2D,
  look: Look,
  values: SlotValues,
  { editing = false }: Options = {},
): void {
  const { ground, stage, figures } = look;
  const comic = look.words.filter(({ face }) => face === 'comic');
  const isComic = canBeComic(context, comic.map(({ slot }) => values[slot] ?? '').join(''));
  const words = isComic ? look.words : look.words.map((place) => ({ ...place, face: undefined }));
  const paint = (pen: Pen) => {
    const behind = figures.filter(({ isBehind }) => isBehind);
    for (const figure of behind) drawFigure(pen, figure);
    if (stage) STAGES[stage](pen);
    if (HAS_EDGE.has(stage)) for (const figure of behind) drawPaws(pen, figure);
    for (const figure of figures) if (!figure.isBehind) drawFigure(pen, figure);
    for (const place of words) drawWords(pen, place, values[place.slot] ?? '');
  };
  if (ground) {
    context.save();
    context.beginPath();
    context.rect(0, 0, SIDE, SIDE);
    context.clip();
    drawGround(context, ground);
  } else {
    context.save();
    paint(createPen(context, CUT_LINE));
    paint(createPen(context, STICKER_EDGE));
  }
  paint(createPen(context));
  context.restore();
  if (editing) for (const place of words) drawPlace(context, place, values[place.slot] ?? '');
}

/** Covers the square and as much again above and below it, for pictures that are taller. */
export function drawGround(context: CanvasRenderingContext2D, { pattern, colours }: Ground): void {
  const [ground, other] = colours;
  const pen = createPen(context);
  pen.fill(`M0 ${-SIDE}H${SIDE}V${2 * SIDE}H0Z`, ground);
  const steps = (from: number, to: number, by: number, draw: (step: number) => void) => {
    for (let step = from; step <= to; step += by) draw(step);
  };
  if (pattern === 'rays') {
    steps(0, 345, 24, (turn) =>
      pen.at({ x: 500, y: 560, turn }, () => pen.fill('M0 0L-120-1800H120Z', other)),
    );
  } else if (pattern === 'dots') {
    steps(-16, 33, 1, (row) =>
      steps(0, 17, 1, (column) =>
        pen.fill(circle(column * 62 + (row % 2 ? 31 : 0), row * 54 + 20, 11), other),
      ),
    );
  } else if (pattern === 'stripes') {
    steps(-2000, 2000, 120, (x) =>
      pen.fill(`M${x} 2000L${x + 3000}-1000h60L${x + 60} 2000Z`, other),
    );
  } else if (pattern === 'squares') {
    steps(-1000, 2000, 50, (at) => pen.line(`M0 ${at}H1000M${at} -1000V2000`, 3, other));
  } else if (pattern === 'stars') {
    steps(0, 130, 1, (index) => {
      // Scattered, and the same each time.
      const [x, y] = [(index * 379) % 1000, ((index * 613) % 3000) - 1000];
      pen.fill(circle(x, y, 2 + ((index * 7) % 5)), other);
    });
  }
}

/** Boards that can be held from behind. */
const HAS_EDGE = new Set<Stage | undefined>(['dialog', 'progress', 'sign']);

const STAGES: Record<Stage, (pen: Pen) => void> = {
  rows(pen) {
    pen.fill('M0 500H1000V1000H0Z', '#5B6B8C');
    pen.line('M0 500H1000', 16);
  },
  bubble(pen) {
    pen.shape(
      'M120 60H880Q940 60 940 120V360Q940 420 880 420H600L520 520L500 420H120Q60 420 60 360V120Q60 60 120 60Z',
      '#FFFFFF',
      16,
    );
  },
  dialog(pen) {
    pen.shape(box(70, 350, 860, 580, 36), '#F4F6FA', 16);
    pen.fill('M78 460V386Q78 358 106 358H894Q922 358 922 386V460Z', '#4B6BFB');
    pen.line('M78 460H922', 12);
    [
      ['#FF6B5E', 130],
      ['#FFC93C', 182],
      ['#58D6A9', 234],
    ].forEach(([colour, x]) => pen.shape(circle(Number(x), 409, 16), String(colour), 8));
    pen.shape(box(190, 780, 620, 108, 54), '#FFC93C', 14);
  },
  certificate(pen) {
    pen.shape(box(50, 50, 900, 900, 30), '#FFF6DC', 16);
    pen.line(box(88, 88, 824, 824, 16), 14, '#E5484D');
    pen.line(box(112, 112, 776, 776, 10), 5, '#E5484D');
    for (const [x, y] of [
      [100, 100],
      [900, 100],
      [100, 900],
      [900, 900],
    ] as const)
      pen.fill(`M${x} ${y - 44}L${x + 44} ${y}L${x} ${y + 44}L${x - 44} ${y}Z`, '#E5484D');
  },
  chat(pen) {
    pen.union([box(270, 70, 670, 380, 60), 'M280 210L216 260L280 310Z'], '#FFFFFF', 12);
    pen.union([box(60, 540, 670, 380, 60), 'M720 680L784 730L720 780Z'], '#8DE69A', 12);
  },
  progress(pen) {
    pen.shape(box(90, 674, 820, 92, 46), '#FFFFFF', 15);
    pen.fill(box(108, 692, 96, 56, 28), '#FF6B5E');
  },
  poster(pen) {
    pen.shape('M96 78L902 64L918 936L84 924Z', '#FFF3D6', 15);
    pen.shape(box(290, 318, 420, 372, 14), '#A9D8F5', 15);
    for (const x of [150, 850]) pen.shape(circle(x, 126, 20), '#FF6B5E', 10);
  },
  sign(pen) {
    pen.line('M500 600V1000', 44, '#A8744A');
    pen.shape(box(90, 560, 820, 370, 40), '#FFFDF4', 16);
  },
};

const fontOf = (face: keyof typeof FACES) => (size: number) =>
  FACES[face].replace('{size}', String(size));

/**
 * The comic font knows Simplified Chinese only, and a picture in two fonts looks like a mistake.
 * Its own characters are narrower than those of the font that stands in for it.
 */
function canBeComic(context: CanvasRenderingContext2D, text: string): boolean {
  context.font = fontOf('comic')(100);
  const characters = text.match(/\p{Script=Han}/gu) ?? [];
  return characters.every((character) => context.measureText(character).width < 96);
}

export function drawWords(pen: Pen, place: Words, text: string): void {
  if (!text.trim()) return;
  const { context, edge } = pen;
  const { box: rectangle, largest, ink, halo, face = 'heavy', align = 'center', turn = 0 } = place;
  const [x, y, width, height] = rectangle;
  const font = fontOf(face);
  context.save();
  context.translate(x + width / 2, y + height / 2);
  context.rotate((turn * Math.PI) / 180);
  const { size, lines, lineHeight } = fitWords(context, text, { width, height, largest, font });
  context.font = font(size);
  context.textAlign = align;
  context.textBaseline = 'alphabetic';
  // Half of such a mark is empty, which would move the words of its line away from the middle.
  const startOf = (line: string) =>
    align === 'left' ? -width / 2 : /[，。、：；]$/.test(line) ? size / 4 : 0;
  const eachLine = (draw: (line: string, x: number, y: number) => void) =>
    lines.forEach((line, index) => {
      // Letters hang a little below the middle of their line.
      draw(line, startOf(line), (index - (lines.length - 1) / 2) * lineHeight + size * 0.36);
    });
  const outline = halo ? size * HALO : 0;
  if (outline || edge) {
    context.lineWidth = outline + (edge ? 2 * edge.width : 0);
    context.strokeStyle = edge?.colour ?? halo ?? INK;
    // All outlines first, or each line would cover the one above.
    eachLine((...line) => context.strokeText(...line));
  }
  context.fillStyle = edge?.colour ?? ink;
  eachLine((...line) => context.fillText(...line));
  context.restore();
}

function drawPlace(
  context: CanvasRenderingContext2D,
  { box: place, turn = 0 }: Words,
  text: string,
) {
  const [x, y, width, height] = place;
  context.save();
  context.translate(x + width / 2, y + height / 2);
  context.rotate((turn * Math.PI) / 180);
  const outline = new Path2D(box(-width / 2, -height / 2, width, height, 18));
  if (!text.trim()) {
    context.fillStyle = '#00CAE033';
    context.fill(outline);
  }
  context.setLineDash([16, 14]);
  for (const [colour, lineWidth] of [
    ['#0B0E0E66', 7],
    ['#FFFFFFE6', 4],
  ] as const) {
    context.lineWidth = lineWidth;
    context.strokeStyle = colour;
    context.stroke(outline);
  }
  if (!text.trim()) {
    context.setLineDash([]);
    context.lineWidth = 9;
    context.strokeStyle = '#08788E';
    context.stroke(new Path2D('M-26 0H26M0-26V26'));
  }
  context.restore();
}
