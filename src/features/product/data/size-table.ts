import { z } from 'zod';

import { listOf } from '@/data/schema-parts';

const measure = z.union([z.string(), z.number()]).nullish().catch(null);
const texts = listOf(z.string()).catch([]);

const suggestionSchema = z.object({
  /** Ranges in kilograms such as "45-50", one for each column. */
  weightHeaders: texts,
  data: listOf(
    z.object({
      /** A range in centimetres such as "150-155". */
      height: z.string().catch(''),
      /** One cell for each column; "M/L" names two sizes. */
      sizes: z.array(z.string().nullable().catch(null)).catch([]),
    }),
  ).catch([]),
});
export type SizeSuggestion = z.infer<typeof suggestionSchema>;

const optionalSuggestion = suggestionSchema.nullish().catch(null);

export const sizeTableSchema = z.object({
  sizeInfo: z
    .object({
      headers: texts,
      data: listOf(
        z.object({
          size: z.string().catch(''),
          length: measure,
          shoulder: measure,
          chest: measure,
          hem: measure,
          sleeve: measure,
          cuff: measure,
        }),
      ).catch([]),
    })
    .catch({ headers: [], data: [] }),
  suggestion: z
    .object({ female: optionalSuggestion, male: optionalSuggestion })
    .nullish()
    .catch(null),
});
export type SizeTable = z.infer<typeof sizeTableSchema>;
export type SizeTableRow = SizeTable['sizeInfo']['data'][number];

/**
 * The size for a body, in centimetres and kilograms, or null. All height ranges are as wide as the
 * first one, and so are all weight ranges.
 */
export function getRecommendedSize(
  height: number,
  weight: number,
  { weightHeaders, data }: SizeSuggestion,
  preference: 'larger' | 'smaller' = 'larger',
): string | null {
  const [firstRow] = data;
  const [firstHeader] = weightHeaders;
  if (!firstRow || firstHeader === undefined) return null;
  const row = bucketOf(height, firstRow.height, data.length);
  const column = bucketOf(weight, firstHeader, weightHeaders.length);
  const cell = data[row]?.sizes[column];
  if (!cell) return null;
  if (!cell.includes('/')) return cell;
  const [smaller, larger] = cell.split('/').map((size) => size.trim());
  return (preference === 'smaller' ? smaller : larger) || null;
}

/** The index of the range with the value. NaN if the range cannot be read: no entry has it. */
function bucketOf(value: number, range: string, count: number): number {
  const [start = '', end] = range.split('-');
  const lowest = Number.parseInt(start, 10);
  const width = end === undefined ? 5 : Number.parseInt(end, 10) - lowest;
  return Math.min(Math.max(Math.floor((value - lowest) / width), 0), count - 1);
}
