/**
 * Products with a print on them. A product is drawn in a box of 900 by 1200, `under` the print and
 * `over` it: the folds that lie over the print are what makes it look like cloth.
 */
import { artwork, print, type Art, type Frame } from './artwork';
import { lightness, mix } from './palette';
import { seededRandom, type Random } from './random';
import {
  circle,
  clipped,
  defined,
  el,
  ellipse,
  fill,
  gradient,
  leaf,
  line,
  place,
  rect,
  soft,
  times,
} from './svg';

export type Product = 'tee' | 'hoodie' | 'tote' | 'cap' | 'mug' | 'phone-case';
type Side = 'front' | 'back';
/** How the product is shown: alone, hanging on a wall, worn by somebody, or filling a screen. */
export type Shot = 'flat' | 'hanging' | 'worn' | 'whole';
/** With rounded corners the print covers the whole product. */
type PrintArea = Frame & { round?: number };
type Drawing = { under: string; over: string; area: PrintArea };

const both = (half: string) => half + place({ x: 900, flip: true }, half);
const shade = (colour: string, share: number) =>
  mix(colour, '#05070C', lightness(colour) < 0.25 ? share * 1.6 : share);
const light = (colour: string, share: number) => mix(colour, '#FFFFFF', share);

/** Dark and light creases. On dark cloth only the light ones can be seen. */
function folds(colour: string, shape: string, dark: string, bright: string): string {
  const depth = lightness(colour) < 0.25 ? 0.5 : lightness(colour) > 0.8 ? 0.12 : 0.2;
  const shine = lightness(colour) < 0.25 ? 0.1 : 0.22;
  return clipped(
    fill(shape, 'black'),
    soft(26, '#0A0D18', depth, fill(dark, 'none'), 8),
    soft(22, '#FFFFFF', shine, fill(bright, 'none'), 6),
  );
}

/** Light and shade from left to right over something round. */
const sheen = (...stops: [offset: number, colour: string, opacity: number][]) =>
  defined(
    'linearGradient',
    {},
    ...stops.map(([offset, stopColor, stopOpacity]) =>
      el('stop', { offset: `${offset}%`, stopColor, stopOpacity: String(stopOpacity) }),
    ),
  );

const TEE =
  'M545 176C600 196 655 214 700 240C770 290 806 390 836 500C796 528 748 546 698 556C688 516 678 480 664 444C660 640 668 850 676 1040Q450 1072 224 1040C232 850 240 640 236 444C222 480 212 516 202 556C152 546 104 528 64 500C94 390 130 290 200 240C245 214 300 196 355 176';

function tee(colour: string, side: Side): Drawing {
  const neck = side === 'front' ? 'C380 262 520 262 545 176Z' : 'C390 206 510 206 545 176Z';
  const shape = `${TEE}${neck}`;
  const seam = shade(colour, 0.16);
  return {
    under:
      (side === 'front'
        ? fill('M355 176Q450 206 545 176Q520 250 450 246Q380 250 355 176Z', shade(colour, 0.3)) +
          line('M366 186Q450 214 534 186', shade(colour, 0.12), 15)
        : '') +
      fill(shape, colour) +
      both(line('M664 444C662 380 672 300 700 240', seam, 3.5)) +
      both(line('M832 488C794 514 746 532 694 542', seam, 3, { strokeDasharray: '7 5' })) +
      line('M226 1022Q450 1054 674 1022', seam, 3, { strokeDasharray: '7 5' }) +
      (side === 'front'
        ? line('M348 182C378 282 522 282 552 182', shade(colour, 0.07), 24, {
            strokeLinecap: 'butt',
          }) + line('M336 190C372 300 528 300 564 190', seam, 3)
        : line('M348 180C390 222 510 222 552 180', shade(colour, 0.07), 20, {
            strokeLinecap: 'butt',
          })),
    over: folds(
      colour,
      shape,
      'M250 470Q300 560 286 700M650 460Q600 560 624 720M300 1060Q330 900 300 780M600 1060Q560 920 606 800M700 260Q740 400 720 540M196 270Q160 400 180 540M440 1060Q470 960 450 880M640 320Q590 390 560 410M260 320Q310 390 340 410',
      'M270 440Q340 520 330 640M630 440Q560 520 566 640M360 1050Q390 940 350 800M550 1050Q520 950 560 800M770 330Q790 420 790 500M130 330Q110 420 110 500M226 600V980',
    ),
    area: { x: 300, y: 330, width: 300, height: 400 },
  };
}

const HOODIE =
  'M560 214C640 226 690 250 716 300C770 430 800 640 826 880L738 900C716 760 690 620 666 520C664 720 668 880 676 1010Q450 1040 224 1010C232 880 236 720 234 520C210 620 184 760 162 900L74 880C100 640 130 430 184 300C210 250 260 226 340 214Z';

function hoodie(colour: string, side: Side): Drawing {
  const seam = shade(colour, 0.2);
  const hood =
    'M330 230C300 130 380 70 450 70C520 70 600 130 570 230C560 290 500 330 450 336C400 330 340 290 330 230Z';
  const cuffs =
    both(fill('M738 890L828 872L834 930L748 948Z', shade(colour, 0.1))) +
    fill('M224 1000Q450 1030 676 1000L670 1064Q450 1092 230 1064Z', shade(colour, 0.1)) +
    times(26, (index) =>
      line(
        `M${244 + index * 16.5} ${1016 + Math.sin((index / 25) * 3.14) * 13}v48`,
        shade(colour, 0.2),
        2.5,
      ),
    );
  const front =
    fill(hood, shade(colour, 0.05)) +
    fill(
      'M372 226C360 160 400 116 450 116C500 116 540 160 528 226C516 270 484 296 450 306C416 296 384 270 372 226Z',
      shade(colour, 0.4),
    ) +
    line('M450 320C410 300 366 270 352 226M450 320C490 300 534 270 548 226', seam, 4) +
    line(
      'M412 300Q404 380 410 452M488 300Q496 370 490 436',
      lightness(colour) > 0.8 ? shade(colour, 0.22) : light(colour, 0.55),
      9,
    ) +
    circle(410, 456, 8, seam) +
    circle(490, 440, 8, seam) +
    fill('M300 796H600L650 960Q450 980 250 960Z', shade(colour, 0.05), {
      stroke: seam,
      strokeWidth: 4,
    });
  const back =
    fill(
      'M320 226C300 110 380 60 450 60C520 60 600 110 580 226C590 330 520 380 450 384C380 380 310 330 320 226Z',
      shade(colour, 0.06),
      { stroke: seam, strokeWidth: 3 },
    ) + line('M450 62V380', seam, 3);
  return {
    under:
      fill(HOODIE, colour) +
      both(line('M666 520C660 420 672 330 700 280', seam, 4)) +
      cuffs +
      (side === 'front' ? front : back),
    over: folds(
      colour,
      HOODIE,
      'M250 540Q310 620 280 760M650 540Q590 620 620 760M740 420Q780 600 770 860M160 420Q120 600 130 860M690 500Q730 560 780 580M210 500Q170 560 120 580M330 980Q350 900 320 800M570 980Q550 900 580 800',
      'M276 500Q350 600 336 700M624 500Q550 600 564 700M720 330Q770 480 790 700M180 330Q130 480 110 700',
    ),
    area:
      side === 'front'
        ? { x: 312, y: 470, width: 276, height: 290 }
        : { x: 296, y: 420, width: 308, height: 410 },
  };
}

function tote(colour: string): Drawing {
  const shape = 'M196 420H704L724 1068Q450 1092 176 1068Z';
  const strap = (back: boolean) =>
    line(
      back
        ? 'M330 430C330 210 360 130 450 130C540 130 570 210 570 430'
        : 'M318 470C312 220 350 150 450 150C550 150 588 220 582 470',
      back ? shade(colour, 0.2) : shade(colour, 0.05),
      40,
      { strokeLinecap: 'butt' },
    );
  return {
    under:
      strap(true) +
      fill(shape, colour) +
      strap(false) +
      line('M198 452H702', shade(colour, 0.18), 3, { strokeDasharray: '8 5' }) +
      both(line('M306 440h36v56h-36zM306 440l36 56M342 440l-36 56', shade(colour, 0.2), 3)),
    over: folds(
      colour,
      shape,
      'M230 430Q270 620 220 860M670 430Q630 620 690 900M340 1080Q380 940 330 820M560 1080Q540 960 590 860',
      'M260 430Q310 560 270 740M640 430Q600 560 640 740M430 1080Q450 980 420 900',
    ),
    area: { x: 272, y: 540, width: 356, height: 430 },
  };
}

function cap(colour: string, side: Side): Drawing {
  const crown = 'M170 690C150 420 290 300 450 296C610 300 750 420 730 690Q450 610 170 690Z';
  const seam = shade(colour, 0.2);
  const brim =
    fill(
      'M166 680Q450 590 734 680C800 730 830 800 790 830Q450 700 110 830C70 800 100 730 166 680Z',
      shade(colour, 0.12),
    ) +
    times(4, (index) =>
      line(
        `M${150 - index * 10} ${716 + index * 24}Q450 ${618 + index * 25} ${750 + index * 10} ${716 + index * 24}`,
        seam,
        3,
        { strokeDasharray: '8 6' },
      ),
    );
  const strap =
    fill('M330 664Q340 560 450 556Q560 560 570 664Q450 636 330 664Z', '#E9EDF0') +
    line('M166 680Q450 600 734 680', shade(colour, 0.1), 40);
  return {
    under:
      fill(crown, colour) +
      line('M450 296V626M450 296Q250 380 236 668M450 296Q650 380 664 668', seam, 3.5) +
      ellipse(450, 296, 26, 13, shade(colour, 0.1)) +
      both(ellipse(312, 420, 10, 8, seam)) +
      (side === 'front' ? brim : strap),
    over: folds(
      colour,
      crown,
      'M200 640Q190 500 260 400M700 640Q710 500 640 400',
      'M300 600Q300 440 400 350',
    ),
    area:
      side === 'front'
        ? { x: 338, y: 396, width: 224, height: 196 }
        : { x: 350, y: 380, width: 200, height: 130 },
  };
}

function mug(colour: string, side: Side): Drawing {
  const body = 'M190 380H640V850Q640 930 560 934H270Q190 930 190 850Z';
  const round = sheen(
    [0, '#0A0D18', 0.34],
    [13, '#0A0D18', 0.04],
    [22, '#FFFFFF', 0.05],
    [30, '#FFFFFF', 0.45],
    [40, '#FFFFFF', 0.05],
    [72, '#0A0D18', 0.02],
    [100, '#0A0D18', 0.4],
  );
  const handle = 'M636 480C800 450 830 560 810 680C790 800 710 830 630 810';
  const drawn = {
    under:
      line(handle, shade(colour, 0.16), 62) +
      line(handle, colour, 44) +
      fill(body, colour) +
      ellipse(415, 380, 225, 46, shade(colour, 0.1)) +
      ellipse(415, 384, 202, 36, shade(colour, 0.4)),
    over: round.markup + fill(body, round.ref),
    area: { x: 265, y: 500, width: 300, height: 340 },
  };
  if (side === 'front') return drawn;
  const turned = (content: string) => place({ x: 900, flip: true }, content);
  return { under: turned(drawn.under), over: turned(drawn.over), area: { ...drawn.area, x: 335 } };
}

function phoneCase(colour: string): Drawing {
  const area = { x: 250, y: 190, width: 400, height: 820, round: 66 };
  const edge = sheen(
    [0, '#FFFFFF', 0.3],
    [9, '#FFFFFF', 0.05],
    [85, '#0A0D18', 0],
    [100, '#0A0D18', 0.3],
  );
  const lens = (x: number, y: number) =>
    circle(x, y, 40, '#15171C') +
    circle(x, y, 27, '#2C3442') +
    circle(x, y, 13, '#0A0C12') +
    circle(x - 9, y - 10, 6, '#8FB3D9');
  return {
    under:
      rect(238, 178, 424, 844, shade(colour, 0.22), { rx: 78 }) +
      rect(250, 190, 400, 820, colour, { rx: 66 }) +
      rect(660, 390, 9, 110, shade(colour, 0.3), { rx: 4 }) +
      rect(231, 360, 9, 70, shade(colour, 0.3), { rx: 4 }) +
      rect(231, 446, 9, 70, shade(colour, 0.3), { rx: 4 }),
    over:
      rect(250, 190, 400, 820, 'none', {
        rx: 66,
        stroke: '#FFFFFF',
        strokeWidth: 5,
        opacity: 0.35,
      }) +
      edge.markup +
      rect(250, 190, 400, 820, edge.ref, { rx: 66 }) +
      rect(282, 222, 196, 206, '#20242C', { rx: 52 }) +
      rect(282, 222, 196, 206, 'none', {
        rx: 52,
        stroke: '#FFFFFF',
        strokeWidth: 3,
        opacity: 0.3,
      }) +
      lens(332, 276) +
      lens(332, 372) +
      lens(426, 324) +
      circle(426, 262, 11, '#F4EBC8'),
    area,
  };
}

const DRAWINGS: Record<Product, (colour: string, side: Side) => Drawing> = {
  tee,
  hoodie,
  tote,
  cap,
  mug,
  'phone-case': phoneCase,
};

export const CLOTH_COLOURS = {
  white: '#F8F7F3',
  black: '#23252B',
  grey: '#B9BDC3',
  navy: '#27395C',
  sand: '#DCCBB0',
  moss: '#66785A',
  rose: '#E9B9B4',
  sky: '#A9CBE3',
  brick: '#A94A36',
} as const;
export type ClothColour = keyof typeof CLOTH_COLOURS;

export const isProduct = (name: string): name is Product => Object.hasOwn(DRAWINGS, name);
export const isClothColour = (name: string): name is ClothColour =>
  Object.hasOwn(CLOTH_COLOURS, name);

export type Garment = { product: Product; colour: ClothColour; side?: Side; shot?: Shot };
/** Draws into the print area, in colours that show on the cloth. */
type Print = (area: PrintArea, cloth: string) => string;
export const printed =
  (art: Art): Print =>
  (area, cloth) =>
    area.round
      ? clipped(
          rect(area.x, area.y, area.width, area.height, 'black', { rx: area.round }),
          artwork(art, area),
        )
      : print(art, area, cloth);

/** The product alone, in its box of 900 by 1200. */
export function product({ product, colour, side = 'front' }: Garment, print: Print): string {
  const cloth = CLOTH_COLOURS[colour];
  const { under, over, area } = DRAWINGS[product](cloth, side);
  const shape = under.replace(/(fill|stroke)="#[0-9A-Fa-f]+"/g, '$1="#1B2330"');
  return (
    place({ x: 10, y: 24 }, soft(34, '#1B2330', 0.26, shape)) + under + print(area, cloth) + over
  );
}

const OFFSET: Partial<Record<Product, number>> = { cap: 70, mug: -50 };

/** A product on a wall, in a picture of 900 by 1200. What was photographed is not drawn here. */
export function garment(wanted: Garment, seed: string | number, print: Print): string {
  const random = seededRandom(`garment-${seed}`);
  const { product: name, colour, shot = 'flat' } = wanted;
  const wall = random.pick(
    lightness(CLOTH_COLOURS[colour]) > 0.75
      ? ['#D9E2DC', '#E7D3C4', '#CFDCE6', '#E3D9EC', '#F0DDB4']
      : ['#F1ECE2', '#E9EEF0', '#F3E4DA', '#E4EDE4', '#ECE7F2'],
  );
  const paint = gradient(light(wall, 0.4), shade(wall, 0.05), 70);
  const at = shot === 'flat' ? { y: OFFSET[name] } : { x: 36, y: 92, scale: 0.92 };
  const behind = shot === 'flat' ? '' : plantShadow(random);
  return (
    paint.markup + rect(0, 0, 900, 1200, paint.ref) + place(at, behind, product(wanted, print))
  );
}

/** A plant stands by the window. */
function plantShadow(random: Random): string {
  const stem = (x: number, turn: number) =>
    place(
      { x, y: -140, turn },
      line('M0 0V420', 'black', 9),
      ...[60, 130, 200, 270, 340].flatMap((y, index) =>
        [-1, 1].map((side) =>
          place({ y, turn: 180 - side * 52 }, fill(leaf(170 - index * 14, 44), 'black')),
        ),
      ),
    );
  const plant = stem(random.between(700, 820), 18) + stem(random.between(860, 960), 34);
  return soft(12, 'black', 0.1, plant);
}
