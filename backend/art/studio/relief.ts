import { bend, blur, cover, createField, hills, type Field } from './field';

/** A crease: it rises over its surroundings and leaves a hollow beside it. */
export type Fold = { shape: string; rise: number; soft: number };

/** One piece of cloth. All lengths are in the units of the drawing, heights too. */
export type Piece = {
  shape: string;
  /** How far it lies over what is below it. */
  lift: number;
  /** How loosely it follows what is below it. */
  loose?: number;
  /** How far its middle rises over its edges, and how far in from the edge it does so. */
  swell: number;
  edge: number;
  /** Its own height at a point, for what is no cloth. */
  form?: (x: number, y: number) => number;
  folds?: Fold[];
  /** Lines where the cloth is sewn, and sinks in. */
  seams?: { shape: string; depth: number; soft: number }[];
  /** How high the soft waves are that every cloth has, and how much taller they are than wide. */
  waves?: number;
  tall?: number;
  /** Cloth is dyed in the colour that is asked for. Laces are not, nor is who or what wears it. */
  material?: Material;
};

export const MATERIALS = ['cloth', 'trim', 'prop'] as const;
export type Material = (typeof MATERIALS)[number];

/** Beside the height, the share of each point that a material has. The rest is wall. */
export type Relief = Record<Material, Field> & {
  height: Field;
  /** Which piece is on top. */
  top: Field;
};

/** Lays the pieces on each other, from the lowest to the highest. */
export async function raise(pieces: Piece[], scale: number, random: () => number): Promise<Relief> {
  const size = { width: Math.round(900 * scale), height: Math.round(1200 * scale) };
  const fields = () => createField(size.width, size.height);
  const relief = {
    height: fields(),
    cloth: fields(),
    trim: fields(),
    prop: fields(),
    metal: fields(),
    top: fields(),
  };
  for (const [order, piece] of pieces.entries()) {
    const { material = 'cloth' } = piece;
    const mask = await cover(piece.shape, scale);
    const { data } = swell(mask, piece.edge * scale);
    data.forEach((value, index) => (data[index] = (piece.lift + piece.swell * value) * scale));
    const { form } = piece;
    if (form) {
      data.forEach((value, index) => {
        const [x, y] = [(index % size.width) / scale, Math.floor(index / size.width) / scale];
        data[index] = value + form(x, y) * scale;
      });
    }
    const add = (field: Field, factor: number) =>
      field.data.forEach((value, index) => (data[index] = data[index]! + value * factor * scale));
    for (const { shape, rise, soft } of piece.folds ?? []) {
      const crease = await cover(shape, scale);
      add(blur(crease, soft * scale), rise);
      add(blur(crease, soft * scale * 3), -rise * 0.6);
    }
    for (const { shape, depth, soft } of piece.seams ?? []) {
      add(blur(await cover(shape, scale), soft * scale), -depth);
    }
    if (piece.waves) {
      add(hills(size, 120 * scale, random, piece.tall), piece.waves);
      add(hills(size, 46 * scale, random, piece.tall), piece.waves * 0.3);
    }
    // A piece follows what lies below it, only more softly.
    const below = blur(relief.height, (piece.loose ?? 10) * scale);
    mask.data.forEach((share, index) => {
      if (share > 0.5) {
        relief.height.data[index] = below.data[index]! + data[index]!;
        relief.top.data[index] = order + 1;
      }
      for (const name of MATERIALS) {
        const { data: shares } = relief[name];
        shares[index] = shares[index]! * (1 - share) + (name === material ? share : 0);
      }
    });
  }
  return bend(relief, 7 * scale, 130 * scale, random);
}

/** 0 at the edge of a shape and 1 inside of it, rounded like the rim of a cushion. */
function swell(mask: Field, edge: number): Field {
  const { width, height } = mask;
  const step = Math.max(1, Math.floor(edge / 6));
  const [columns, rows] = [Math.ceil(width / step) + 1, Math.ceil(height / step) + 1];
  const inside = new Uint8Array(columns * rows);
  inside.forEach((_, index) => {
    const x = Math.min(width - 1, (index % columns) * step);
    const y = Math.min(height - 1, Math.floor(index / columns) * step);
    inside[index] = mask.data[y * width + x]! > 0.5 ? 1 : 0;
  });
  const pull = (step / edge) ** 2 * 4;
  const level = new Float32Array(columns * rows);
  for (let round = 0; round < 160; round += 1) {
    for (let row = 0; row < rows; row += 1) {
      for (let column = 0; column < columns; column += 1) {
        const index = row * columns + column;
        if (!inside[index]) continue;
        // What leaves the picture goes on behind its edge.
        const at = (other: number, isThere: boolean) => level[isThere ? other : index]!;
        const around =
          at(index - 1, column > 0) +
          at(index + 1, column < columns - 1) +
          at(index - columns, row > 0) +
          at(index + columns, row < rows - 1);
        level[index] = (around + pull) / (4 + pull);
      }
    }
  }
  const field = createField(width, height);
  field.data.forEach((_, index) => {
    const [x, y] = [(index % width) / step, Math.floor(index / width) / step];
    const [column, row] = [Math.floor(x), Math.floor(y)];
    const [right, down] = [x - column, y - row];
    const at = row * columns + column;
    const value =
      (level[at]! * (1 - right) + level[at + 1]! * right) * (1 - down) +
      (level[at + columns]! * (1 - right) + level[at + columns + 1]! * right) * down;
    field.data[index] = Math.sqrt(Math.max(0, value * (2 - value)));
  });
  return blur(field, Math.max(1, step * 0.8));
}
