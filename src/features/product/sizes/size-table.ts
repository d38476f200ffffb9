import {
  getRecommendedSize,
  type SizeSuggestion,
  type SizeTable,
  type SizeTableRow,
} from '../data/size-table';
import { type BodyInfo, useBodyInfo } from './body-info-store';

type Table = SizeTable | null | undefined;

const isFilled = (text: unknown): boolean => typeof text === 'string' && text.trim() !== '';

/** Whether there is a measurement to show. */
export const hasSizeTableData = (table: Table): table is SizeTable =>
  !!table?.sizeInfo.headers.some(isFilled) &&
  table.sizeInfo.data.some(({ size }) => isFilled(size));

const isUsable = (grid: SizeSuggestion | null | undefined): grid is SizeSuggestion =>
  !!grid?.weightHeaders.some(isFilled) &&
  grid.data.some(({ height, sizes }) => isFilled(height) && sizes.length > 0);

/** Whether a size can be recommended: to somebody, or to people of this gender. */
export function hasSizeRecommendationData(table: Table, gender?: BodyInfo['gender']): boolean {
  const { female, male } = table?.suggestion ?? {};
  if (gender) return isUsable(gender === 'female' ? female : male);
  return isUsable(female) || isUsable(male);
}

/** The size that fits the shopper, as far as the device knows them and the table tells. */
export function useRecommendedSize(table: Table): string | null {
  const bodyInfo = useBodyInfo();
  if (!bodyInfo) return null;
  const grid = table?.suggestion?.[bodyInfo.gender];
  return isUsable(grid) ? getRecommendedSize(bodyInfo.height, bodyInfo.weight, grid) : null;
}

/** The server names the columns in the language of the reader, with a unit or without. */
const COLUMNS: [RegExp, keyof SizeTableRow][] = [
  [/^(尺[码碼寸]|Size)$/, 'size'],
  [/^(衣[长長]|Length)$/, 'length'],
  [/^(肩[宽寬]|Shoulder)$/, 'shoulder'],
  [/^(胸[围圍]|Chest)$/, 'chest'],
  [/^(下[摆擺][围圍]|Hem)$/, 'hem'],
  [/^(袖[长長]|Sleeve)$/, 'sleeve'],
  [/^(袖口[围圍]|Cuff)$/, 'cuff'],
];

export function measurementOf(row: SizeTableRow, header: string): string | number {
  const name = header.replace(/ *[(（].*/, '');
  const column = COLUMNS.find(([names]) => names.test(name))?.[1];
  return (column && row[column]) ?? '-';
}
