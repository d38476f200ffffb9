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

/** The server names the columns in Chinese, in every language. */
const COLUMNS: Record<string, keyof SizeTableRow> = {
  尺码: 'size',
  尺寸: 'size',
  衣长: 'length',
  肩宽: 'shoulder',
  胸围: 'chest',
  下摆围: 'hem',
  袖长: 'sleeve',
  袖口围: 'cuff',
};

export function measurementOf(row: SizeTableRow, header: string): string | number {
  const column = Object.hasOwn(COLUMNS, header) ? COLUMNS[header] : undefined;
  return (column && row[column]) ?? '-';
}
