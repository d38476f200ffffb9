import { bilingual } from '../core/wording';

type Table = {
  sizeInfo: { headers: string[]; data: Record<string, string | number>[] };
  suggestion: Partial<Record<'female' | 'male', Grid>>;
};
type Grid = { weightHeaders: string[]; data: { height: string; sizes: string[] }[] };

const HEADERS = {
  size: bilingual('尺码', 'Size'),
  length: bilingual('衣长 (cm)', 'Length (cm)'),
  shoulder: bilingual('肩宽 (cm)', 'Shoulder (cm)'),
  chest: bilingual('胸围 (cm)', 'Chest (cm)'),
  hem: bilingual('下摆围 (cm)', 'Hem (cm)'),
  sleeve: bilingual('袖长 (cm)', 'Sleeve (cm)'),
  cuff: bilingual('袖口围 (cm)', 'Cuff (cm)'),
};

/** One size on each line, in centimetres. */
function measures(fields: (keyof typeof HEADERS)[], lines: string): Table['sizeInfo'] {
  const data = lines
    .trim()
    .split('\n')
    .map((line) => {
      const values = line.trim().split(' ');
      return Object.fromEntries(fields.map((field, index) => [field, values[index]!]));
    });
  return { headers: fields.map((field) => HEADERS[field]), data };
}

/** Ranges of five that touch: 150-155, 155-160. */
const ranges = (from: number, count: number) =>
  Array.from({ length: count }, (_, index) => `${from + 5 * index}-${from + 5 * index + 5}`);

/** One row for each height; the columns are weights. */
function grid([height, weight]: readonly [number, number], lines: string): Grid {
  const rows = lines
    .trim()
    .split('\n')
    .map((line) => line.trim().split(' '));
  const heights = ranges(height, rows.length);
  return {
    weightHeaders: ranges(weight, rows[0]!.length),
    data: rows.map((sizes, index) => ({ height: heights[index]!, sizes })),
  };
}

const FEMALE = grid(
  [150, 40],
  `
  S S S/M M L L XL
  S S M M L XL XL
  S S/M M L L XL 2XL
  M M M/L L XL XL 2XL
  M M L L XL 2XL 2XL`,
);
const MALE = grid(
  [160, 50],
  `
  S S/M M L L XL XL
  S M M L XL XL 2XL
  M M L L/XL XL 2XL 2XL
  M L L XL XL 2XL 2XL
  L L XL XL 2XL 2XL 2XL
  L XL XL 2XL 2XL 2XL 2XL`,
);

/** By the category's slug. What has no sizes has no table. */
export const SIZE_TABLES: Record<string, Table> = {
  tshirt: {
    sizeInfo: measures(
      ['size', 'length', 'shoulder', 'chest', 'sleeve'],
      `
      S 67 49 105 21.5
      M 70 51 110 22.5
      L 73 53 115 23.5
      XL 75 55 120 24.5
      2XL 77 57 126 25.5`,
    ),
    suggestion: { female: FEMALE, male: MALE },
  },
  hoodie: {
    sizeInfo: measures(
      ['size', 'length', 'chest', 'hem', 'sleeve', 'cuff'],
      `
      S 66 114 92 58 18
      M 69 119 97 60 19
      L 72 124 102 62 20
      XL 74 129 107 64 21
      2XL 76 135 113 66 22`,
    ),
    suggestion: { male: MALE },
  },
  croptee: {
    sizeInfo: measures(
      ['size', 'length', 'chest'],
      `
      S 42 82
      M 44 86
      L 46 90
      XL 48 95
      2XL 50 101`,
    ),
    suggestion: { female: FEMALE },
  },
};
