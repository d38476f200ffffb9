/**
 * Dresses a figure and photographs it. `npx tsx backend/art/studio/dress.ts tee.worn` takes one
 * photograph again; with a width behind the name it is a quick proof in the temporary folder.
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { deserialize, serialize } from 'node:v8';
import { isMainThread, parentPort, Worker, workerData } from 'node:worker_threads';

import sharp from 'sharp';

import { drape, sew, slope, type Mesh } from './cloth';
import { figure, limb, type Pose, type Vector } from './figure';
import { clothSurface, cord, drawSeams, skin, studio, type Surface } from './surfaces';
import { plant, SHARES, trace, type Solid, type View } from './trace';
import { hood, hoodie, isHoodSeam, neckOf, tee, tote, trousers } from './wardrobe';

const FOLDER = join(__dirname, '../photographs');
const SIZE = { width: 1200, height: 1600 };
/**
 * The median light on the garment ends up at this value. shoot then stores it as 255 * sqrt(0.9 /
 * 1.44), which is byte 201.
 */
const EXPOSURE = 0.9;
const CONTRAST = 1.3;
const WAIST = 99;
const NECK = 151.5;

const log = (text: string) => console.log(new Date().toISOString().slice(11, 19), text);

/** What was sewn is kept, since the cloth takes minutes to fall. */
function keep<Value>(name: string, make: () => Value): Value {
  // The name is the whole key. After a change to a pattern, to the figure or to the settings of a
  // drape, the kept file has to be deleted before the change shows. What is made must be plain
  // data, because serialize throws on functions.
  const folder = join(__dirname, '../../../.cache/studio');
  const file = join(folder, name);
  if (existsSync(file)) return deserialize(readFileSync(file)) as Value;
  const made = make();
  mkdirSync(folder, { recursive: true });
  writeFileSync(file, serialize(made));
  log(name);
  return made;
}

/** Whoever gets dressed holds the arms out first. */
const lowering = (pose: Pose, from: number) => (time: number) => {
  // The arms stay where they are until time 1/3 and reach the pose at time 1. From 50 to 9
  // degrees, time 2/3 gives a down of 0.5 and arms at 29.5.
  const down = Math.min(1, Math.max(0, time * 1.5 - 0.5));
  const now = figure({ ...pose, arms: from + (pose.arms - from) * down });
  // Shirts hang over the trousers.
  return (x: number, y: number, z: number) =>
    now(x, y, z) - (y < WAIST && Math.abs(x) < 20 ? 0.9 : 0);
};

function wearTrousers(): Mesh {
  const mesh = sew(trousers.pattern, WAIST, 13);
  // Without hands the figure has no lower arms, and at 60 degrees the upper ones end near a height
  // of 126, so nothing is in the way of the waist.
  const body = figure({ arms: 60 });
  const { places, flat } = mesh;
  const isWaist = (_x: number, y: number) => y > -0.1;
  for (let at = 0; at < places.length; at += 3) {
    // A point has three numbers in places but two in flat. For at = 6 that is point 2, whose
    // height in the pattern is flat[5].
    if (!isWaist(0, flat[(at / 3) * 2 + 1]!)) continue;
    // One step does not land exactly, because the figure's distance is only approximate and the
    // points may move only sideways. Each round measures again from the new place.
    for (let round = 0; round < 6; round += 1) {
      const [x, y, z] = [places[at]!, places[at + 1]!, places[at + 2]!];
      // The aim is half a centimetre outside the skin. A point 3 away moves in by 2.5, while one
      // only 0.2 away gets -0.3 and is pushed out.
      const away = body(x, y, z) - 0.5;
      // The upward part of the slope is left out, so that the waistband keeps its height while it
      // closes around the body.
      const [across, , ahead] = slope(body, x, y, z);
      places[at] = x - across * away;
      places[at + 2] = z - ahead * away;
    }
  }
  drape(mesh, { body: () => body, seconds: 1.6, stiff: trousers.stiff, isHeld: isWaist });
  return mesh;
}

function wearTee(): Mesh {
  const mesh = sew(tee.pattern, NECK, 15);
  drape(mesh, { body: lowering({ arms: 9 }, 50), seconds: 2.8, stiff: tee.stiff });
  return mesh;
}

/**
 * With hands down the lower arm goes on in the line of the upper one, so a sleeve can hang
 * straight. The const keeps 'down' a literal, as Pose demands.
 */
const HANGING = { arms: 13, hands: 'down' } as const;
function wearHoodie(): Mesh {
  const mesh = sew(hoodie.pattern, NECK + 0.5, 16);
  // The garment's own settings are spread first, so that the body and seconds given here win over
  // any of the same name.
  drape(mesh, { ...hoodie, body: lowering(HANGING, 53.5), seconds: 2.2 });
  return mesh;
}

/** A hood that stands by itself is rounder than a head. */
function raiseHood(body: Mesh): Mesh {
  // The hood is cut to the neck of the hoodie as it has already fallen, so the body must be draped
  // first.
  const mesh = hood(neckOf(body));
  const head = figure({ arms: 60 });
  // Taking something off a distance makes the body thicker. Nothing is added up to height 150,
  // where the neck is, then 1.5 at 156 and the full 3 from 162 upwards.
  const room = (x: number, y: number, z: number) =>
    head(x, y, z) - 3 * Math.min(1, Math.max(0, (y - 150) / 12));
  drape(mesh, { body: () => room, seconds: 1.4, stiff: 3, isHeld: isHoodSeam });
  return mesh;
}

/** Two laces lie on whatever is below them. */
function laces(...below: Mesh[]): Surface[] {
  return [-1, 1].map((side) => {
    const points = Array.from({ length: 40 }, (_, index): Vector => {
      const [x, y] = [
        side * (3.6 + Math.sin(index / 9 + side) * 0.5),
        147 - index * (side > 0 ? 0.5 : 0.45),
      ];
      // Starting from 0 keeps the cloth of the back, which has negative depths, from pulling a
      // lace through the body.
      let front = 0;
      for (const { places } of below) {
        for (let at = 0; at < places.length; at += 3) {
          // The foremost cloth within a centimetre sideways and up or down carries the lace. With
          // the hoodie and the hood both searched, it lies on whichever is in front.
          const isBelow = Math.abs(places[at]! - x) < 1 && Math.abs(places[at + 1]! - y) < 1;
          if (isBelow) front = Math.max(front, places[at + 2]!);
        }
      }
      return [x, y, front + 0.45];
    });
    return cord(points, 0.36);
  });
}

const PEG = 172;
const STRAP = 26;
/** A bag hangs from a peg in the wall, with a few things in it. */
function hangTote(): Mesh {
  const mesh = sew(tote.pattern, PEG - STRAP, 5);
  // The things in the bag are a box with rounded edges, centred 27 below the top of the bag at
  // height 119. With the 1.8 of rounding it reaches from 107.2 to 130.8.
  const inside = (x: number, y: number, z: number) => {
    const [wide, tall, deep] = [
      Math.abs(x) - 13,
      Math.abs(y - PEG + STRAP + 27) - 10,
      Math.abs(z) - 0.4,
    ];
    return Math.hypot(Math.max(wide, 0), Math.max(tall, 0), Math.max(deep, 0)) - 1.8;
  };
  // These are places in the flat pattern: two stretches of the top edge, from 6.3 to 10.3 on
  // either side, which is where the straps end at 8.3.
  const isStrap = (x: number, y: number) => y > -0.1 && Math.abs(Math.abs(x) - 8.3) < 2;
  drape(mesh, { body: () => inside, seconds: 2, stiff: tote.stiff, isHeld: isStrap });
  return mesh;
}

/** From one side of the bag over the peg to the other. */
function strap(front: number): Surface {
  const round = 1.6;
  const points = Array.from({ length: 81 }, (_, index): Vector => {
    // This runs from -1 at one end to 1 at the other. The nine points with less than 0.12 either
    // way go round the peg and the others run down to the bag.
    const way = index / 40 - 1;
    const over = 0.12;
    const side = Math.abs(way);
    if (side < over) {
      const turn = (way / over) * (Math.PI / 2) * 0.85;
      return [Math.sin(turn) * round, PEG + Math.cos(turn) * round, front * 0.4];
    }
    const down = (side - over) / (1 - over);
    // This is where the arc around the peg stops, at 76.5 degrees and about 1.56 sideways.
    // Starting the straight piece there, with 0.35 for the height, joins the two without a visible
    // step; change the 0.85 in both places.
    const from = Math.sin(0.85 * (Math.PI / 2)) * round;
    return [
      Math.sign(way) * (from + (8.3 - from) * down),
      PEG + 0.35 - (STRAP + 3.4) * down,
      front * (0.4 + 0.6 * down),
    ];
  });
  return cord(points, 1.5, 0.25);
}

/**
 * The part decides which share of a pixel a surface fills: 0 is the garment that is sold, 1 other
 * cloth or laces, 2 skin or the peg, 3 the studio. In the traced picture, part 0 is found at
 * offset 1 and part 3 at offset 4.
 */
type Layer = Surface & { part: 0 | 1 | 2 | 3 };
const OUTFITS = {
  tee: (): Layer[] => {
    const legs = keep('trousers', wearTrousers);
    return [
      { ...clothSurface(keep('tee', wearTee)), part: 0 },
      { ...clothSurface(legs), part: 1 },
    ];
  },
  hoodie: (): Layer[] => {
    const body = keep('hoodie', wearHoodie);
    // The kept hood belongs to the kept hoodie. If one is deleted to be sewn again, the other has
    // to go too, or their necks no longer match.
    const over = keep('hood', () => raiseHood(body));
    return [
      { ...clothSurface(body), part: 0 },
      { ...clothSurface(over), flat: undefined, part: 0 },
      ...laces(body, over).map((lace): Layer => ({ ...lace, part: 1 })),
    ];
  },
  /** Its laces count as cloth here, because trousers have their place. */
  hoodieAndTrousers: (): Layer[] => [
    ...OUTFITS.hoodie().map((layer): Layer => ({ ...layer, part: 0 })),
    { ...clothSurface(keep('trousers', wearTrousers)), part: 1 },
  ],
  tote: (): Layer[] => {
    const bag = clothSurface(keep('tote', hangTote));
    const straps = [2.4, -2.4].map((front): Layer => ({ ...strap(front), part: 0 }));
    const peg = skin(limb([0, PEG - 0.9, -12], [0, PEG - 0.4, 4.6], 1.2, 1.2), 0.5);
    return [{ ...bag, part: 0 }, ...straps, { ...peg, part: 2 }];
  },
};

type Shot = {
  outfit: keyof typeof OUTFITS;
  garment: typeof tee;
  /** Without a pose the garment stands alone, as if nobody were in it. */
  pose?: Pose;
  isBack?: boolean;
  /** How far behind it the wall is. */
  wall?: number;
  view: Omit<View, 'width' | 'height'>;
};
const near = { eye: [0, 134, 620], aim: [0, 131, 0], tall: 109 } as const;
const whole = { eye: [0, 118, 640], aim: [0, 97, 0], tall: 202 } as const;
const alone = { eye: [0, 126, 620], aim: [0, 126, 0], tall: 138 } as const;
const hung = { eye: [0, 138, 620], aim: [0, 138, 0], tall: 100 } as const;
const high = { eye: [0, 105, 620], aim: [0, 105, 0], tall: 171 } as const;
/**
 * The key is also the name of the files, and an ending of '.worn' makes shoot save a depth picture
 * as well.
 */
const SHOTS: Record<string, Shot> = {
  'tee.worn': { outfit: 'tee', garment: tee, pose: { arms: 9, hands: 'behind' }, view: near },
  'tee.whole': { outfit: 'tee', garment: tee, pose: { arms: 9, hands: 'behind' }, view: whole },
  'tee.turned': {
    outfit: 'tee',
    garment: tee,
    pose: { arms: 9, hands: 'before' },
    isBack: true,
    view: whole,
  },
  'hoodie.whole': { outfit: 'hoodieAndTrousers', garment: hoodie, pose: { arms: 13 }, view: whole },
  'hoodie.turned': {
    outfit: 'hoodieAndTrousers',
    garment: hoodie,
    pose: { arms: 13 },
    isBack: true,
    view: whole,
  },
  'tote.whole': { outfit: 'tote', garment: tote, wall: -8, view: high },
  'tote.front': { outfit: 'tote', garment: tote, wall: -8, view: hung },
  'hoodie.front': { outfit: 'hoodie', garment: hoodie, view: alone },
  'hoodie.back': { outfit: 'hoodie', garment: hoodie, isBack: true, view: alone },
};

async function build({ outfit, garment, pose, isBack, wall = -95 }: Shot): Promise<Solid> {
  const layers = OUTFITS[outfit]();
  // The figure joins before the half turn below and the studio after it, so that the wearer turns
  // with the clothes and the wall stays behind them.
  if (pose) layers.push({ ...skin(figure(pose), 0.7), part: 2 });
  if (isBack) {
    for (const { places, normals } of layers) {
      for (const values of [places, normals]) {
        // Turning the sign of x and z, but not of y, is half a turn and no mirroring: (3, 100, 5)
        // becomes (-3, 100, -5). Print and seams stay readable.
        values.forEach((value, index) => (values[index] = index % 3 === 1 ? value : -value));
      }
    }
  }
  layers.push({ ...studio(wall), part: 3 });
  // A triangle has nine numbers, and its first corner decides for all of it. Skin at (10, 50, 3)
  // counts as trousers, while hands behind the back, near z -21, remain skin.
  const partOf = ({ part, places }: Layer, index: number) => {
    const [x, y, z] = [places[index * 9]!, places[index * 9 + 1]!, places[index * 9 + 2]!];
    // Where two pieces of the trousers meet, nothing may shine through.
    const isCovered = y > 14 && y < WAIST - 3 && Math.abs(x) < 20 && Math.abs(z) < 14;
    return part === 2 && isCovered ? 1 : part;
  };
  // All lists go through the layers in the same order, because a triangle is known only by its
  // number: nine places, nine normals, six flat coordinates and one part.
  return {
    places: Float32Array.from(layers.flatMap(({ places }) => places)),
    normals: Float32Array.from(layers.flatMap(({ normals }) => normals)),
    flat: Float32Array.from(
      layers.flatMap(({ places, flat }) => flat ?? Array<number>((places.length / 3) * 2).fill(0)),
    ),
    parts: Uint8Array.from(
      layers.flatMap((layer) =>
        Array.from({ length: layer.places.length / 9 }, (_, index) => partOf(layer, index)),
      ),
    ),
    seams: await drawSeams(garment),
  };
}

type Task = { solid: Solid; view: View; hand: number; hands: number; samples: number };
/** A worker does not know TypeScript by itself. */
const START = `require('tsx/cjs/api').register(); require(${JSON.stringify(__filename)});`;
/**
 * Strips are dealt out in turn, so that no worker gets only empty wall. Of six hands, the first
 * takes rows 0 to 7, then 48 to 55.
 */
const STRIP = 8;

async function expose(solid: Solid, view: View, samples: number): Promise<Float32Array> {
  const { width, height } = view;
  const picture = new Float32Array(width * height * SHARES);
  const hands = 6;
  await Promise.all(
    Array.from({ length: hands }, async (_, hand) => {
      const worker = new Worker(START, {
        eval: true,
        workerData: { solid, view, hand, hands, samples } satisfies Task,
      });
      // Strips never overlap, so they may arrive in any order. The exit of a worker means that all
      // its rows are done; after an error it changes nothing, as the promise is already rejected.
      await new Promise<void>((resolve, reject) => {
        worker.on('message', ({ row, part }: { row: number; part: Float32Array }) =>
          picture.set(part, row * width * SHARES),
        );
        worker.once('error', reject);
        worker.once('exit', () => resolve());
      });
    }),
  );
  // This has to wait for all workers, because a point is compared with neighbours from other
  // strips.
  return calm(picture, width, height);
}

/** Calms the grain that few rays leave, but keeps every edge. */
function calm(picture: Float32Array, width: number, height: number): Float32Array {
  // Only the light is replaced, and in a copy. Reading from the picture itself keeps calmed points
  // from spreading into those after them.
  const result = picture.slice();
  const REACH = 4;
  for (let row = 0; row < height; row += 1) {
    for (let column = 0; column < width; column += 1) {
      const at = (row * width + column) * SHARES;
      const here = picture[at]!;
      // Shadows on the wall are soft, so that more of its points can be taken together.
      const isWall = picture[at + 4]! === 1;
      // Both choices look at 81 points: nine by nine in steps of 3 on the wall, or in steps of 1
      // elsewhere.
      const [reach, step] = isWall ? [12, 3] : [REACH, 1];
      let [sum, weights] = [0, 0];
      for (let y = row - reach; y <= row + reach; y += step) {
        for (let x = column - reach; x <= column + reach; x += step) {
          if (x < 0 || y < 0 || x >= width || y >= height) continue;
          const other = (y * width + x) * SHARES;
          let apart = 0;
          for (let part = 1; part < 5; part += 1)
            apart += Math.abs(picture[other + part]! - picture[at + part]!);
          // Points that show different things are not mixed. Pure cloth against half cloth and
          // half wall differs by 0.5 + 0.5 = 1 and is skipped.
          if (apart > 0.3) continue;
          // A difference in light of 0.12 leaves a weight of 0.37, and one of 0.24 only 0.02, so
          // folds stay sharp.
          const change = isWall ? 0 : (picture[other]! - here) / 0.12;
          const away = ((x - column) ** 2 + (y - row) ** 2) / (isWall ? 130 : 10);
          const weight = Math.exp(-change * change - away);
          sum += weight * picture[other]!;
          weights += weight;
        }
      }
      // The point itself counts with weight 1, so this never divides by zero.
      result[at] = sum / weights;
    }
  }
  return result;
}

async function shoot(name: string, proof?: number): Promise<void> {
  const shot = SHOTS[name]!;
  const width = proof ?? SIZE.width;
  const height = Math.round((width * 4) / 3);
  const solid = await build(shot);
  log(`${name}: ${solid.parts.length} triangles`);
  const picture = await expose(solid, { ...shot.view, width, height }, proof ? 4 : 9);
  const folder = proof ? tmpdir() : FOLDER;
  const save = (pixels: Uint8Array, channels: 1 | 3, kind: string, quality: number) =>
    sharp(pixels, { raw: { width, height, channels } })
      .webp({ quality, smartSubsample: true, effort: 6 })
      .toFile(join(folder, `${name}.${kind}.webp`));
  const pixels = Array.from({ length: width * height }, (_, pixel) => pixel * SHARES);
  // The cloth is what the exposure is set for.
  const onCloth = pixels.filter((at) => picture[at + 1]! > 0.9).map((at) => picture[at]!);
  // The median is not moved by a few very bright or dark folds. At least one pixel must be nearly
  // all garment for it to exist.
  const usual = onCloth.sort((one, other) => one - other)[onCloth.length >> 1]!;
  // The light is changed in place, and everything saved below relies on that. Half the usual light
  // becomes 0.9 * 0.5 ** 1.3, about 0.37.
  for (const at of pixels) picture[at] = EXPOSURE * (picture[at]! / usual) ** CONTRAST;
  // As a root, because the eye sees small differences best where it is dark.
  const light = pixels.map((at) => 255 * Math.sqrt(Math.min(1, picture[at]! / 1.44)));
  await save(Uint8Array.from(light), 1, 'light', 86);
  // Red, green and blue hold the shares of parts 0, 1 and 2. The studio has no channel of its own.
  const parts = pixels.flatMap((at) => [1, 2, 3].map((part) => 255 * picture[at + part]!));
  await save(Uint8Array.from(parts), 3, 'parts', 80);
  if (name.endsWith('.worn')) {
    // The middle is 128 and one unit is six steps, so about 21 units fit on either side before the
    // ends are cut off.
    const depth = pixels.map((at) => Math.min(255, Math.max(0, 128 + picture[at + 5]! * 6)));
    await save(Uint8Array.from(depth), 1, 'depth', 86);
  }
  if (proof) {
    const colours = [
      [0.9, 0.9, 0.88],
      [0.06, 0.08, 0.12],
      [0.62, 0.55, 0.48],
      [0.69, 0.66, 0.62],
    ];
    const shown = pixels.flatMap((at) =>
      [0, 1, 2].map((channel) => {
        // The colours stand in the order of the parts, so each is weighted with its own share and
        // edges blend as they will on a page.
        const colour = colours.reduce(
          (sum, one, part) => sum + one[channel]! * picture[at + 1 + part]!,
          0,
        );
        return 255 * Math.min(1, colour * picture[at]!) ** (1 / 2.2);
      }),
    );
    await sharp(Uint8Array.from(shown), { raw: { width, height, channels: 3 } })
      .png()
      .toFile(join(folder, `${name}.png`));
  }
  log(`${name}: done`);
}

async function main(): Promise<void> {
  const [name, proof] = process.argv.slice(2);
  // Shots are taken one after another, since each already keeps six workers busy and later ones
  // can use the cloth kept by earlier ones.
  for (const one of name ? [name] : Object.keys(SHOTS))
    await shoot(one, proof ? Number(proof) : undefined);
}

// Workers load this same file, so without this check each would start all the photographs again.
if (isMainThread) void main();
else {
  const { solid, view, hand, hands, samples } = workerData as Task;
  const tree = plant(solid);
  for (let row = hand * STRIP; row < view.height; row += hands * STRIP) {
    // The last strip may be shorter: a proof 1000 wide has 1333 rows, and its last strip ends at
    // 1333 instead of 1336.
    const end = Math.min(view.height, row + STRIP);
    parentPort!.postMessage({ row, part: trace(solid, tree, view, [row, end], samples) });
  }
}
