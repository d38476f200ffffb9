import { sizeTableSchema } from '../data/size-table';
import { hasSizeRecommendationData, hasSizeTableData, measurementOf } from './size-table';

const GRID = { weightHeaders: ['45-50'], data: [{ height: '150-155', sizes: ['S'] }] };
const ROW = { size: 'M', length: 70 };
const open = (sizeInfo: unknown, suggestion: unknown = null) =>
  sizeTableSchema.parse({ sizeInfo, suggestion });

test.each([
  ['a measurement', { headers: ['尺码'], data: [ROW] }, true],
  ['blank headers', { headers: [' '], data: [ROW] }, false],
  ['rows without a size', { headers: ['尺码'], data: [{ length: 70 }] }, false],
  ['nothing', null, false],
])('a table with %s is shown: %#', (_case, sizeInfo, expected) => {
  expect(hasSizeTableData(open(sizeInfo))).toBe(expected);
});

test('sizes are recommended only to those whom the table knows', () => {
  const empty = { ...GRID, weightHeaders: [''] };
  const table = open(null, { female: empty, male: GRID });
  const known = [undefined, 'female', 'male'] as const;
  expect(known.map((gender) => hasSizeRecommendationData(table, gender))).toEqual([
    true,
    false,
    true,
  ]);
});

test('columns are known by their names in each language, and others stay empty', () => {
  const [row] = open({ headers: [], data: [ROW] }).sizeInfo.data;
  const headers = ['尺寸', '衣长', '衣長 (cm)', 'Length (cm)', '肩宽', 'constructor'];
  const cells = headers.map((header) => measurementOf(row!, header));
  expect(cells).toEqual(['M', 70, 70, 70, '-', '-']);
});
