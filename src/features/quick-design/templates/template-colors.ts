import type { ProductTemplate, TemplateColor } from './schema';

/** The colour asked for, or else the first one of the product. */
export const resolveTemplateColor = (
  template: ProductTemplate | undefined,
  identifier: string | null,
): TemplateColor | null =>
  template?.colors.find(({ colorIdentifier }) => colorIdentifier === identifier) ??
  template?.colors[0] ??
  null;

/** White comes first, then black, then the rest. */
export function colorSortPriority(color: string): number {
  const name = color.toLowerCase();
  if (/white|白/.test(name)) return 0;
  return /black|黑/.test(name) ? 1 : 2;
}

/** On small labels "白色" is "白". */
export const shortColorName = (name: string): string =>
  name.length > 1 && name.endsWith('色') ? name.slice(0, -1) : name;
