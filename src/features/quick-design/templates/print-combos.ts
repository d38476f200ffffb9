/*
 * Turns a product template into a list of combos that has at least one entry, and answers
 * questions about that list. `resolveCombos` comes first; the lookups then take its result with a
 * key or a side. Where sides are needed, an unknown key falls back to the first combo, while a
 * lookup for one combo gives null.
 */
import { i18n } from '@/lib/i18n/i18n';

import type { InstancesBySide } from '../design-instance';
import type { Side } from '../sides';
import type { PrintCombo, ProductTemplate, TemplateSurface } from './schema';

/** The sides that can be sold together. A product that names none is printed on its front. */
export function resolveCombos(template: ProductTemplate | undefined): PrintCombo[] {
  // The schema's catch turns an unreadable list into an empty one, so the length is tested as well
  // as the template.
  if (template && template.printCombos.length > 0) return template.printCombos;
  return [
    {
      key: 'front',
      displayName: i18n._('A_7Ct7' /* Front only */),
      surfaces: ['front'],
      price: template?.price ?? 0,
      costPrice: template?.costPrice ?? 0,
    },
  ];
}

export const defaultComboKey = (combos: PrintCombo[]): string => combos[0]?.key ?? 'front';

/**
 * Null for a missing key and for one that no combo has, so callers choose their own fallback.
 */
export const comboByKey = (combos: PrintCombo[], key?: string | null): PrintCombo | null =>
  (key && combos.find((combo) => combo.key === key)) || null;

/**
 * With the key 'gone' and a single combo 'front-back', the first combo decides and gives front and
 * back. The last default is reached only with an empty list.
 */
export const surfacesForCombo = (combos: PrintCombo[], key?: string | null): Side[] =>
  (comboByKey(combos, key) ?? combos[0])?.surfaces ?? ['front'];

export const singleSurfaceCombos = (combos: PrintCombo[]) =>
  combos.filter(({ surfaces }) => surfaces.length === 1);

/**
 * A combo whose list of sides is empty falls in neither this group nor the single one.
 */
export const multiSurfaceCombos = (combos: PrintCombo[]) =>
  combos.filter(({ surfaces }) => surfaces.length > 1);

/**
 * A side that is sold only as part of a pair gives null here.
 */
export const singleComboForSurface = (combos: PrintCombo[], side: Side): PrintCombo | null =>
  singleSurfaceCombos(combos).find(({ surfaces }) => surfaces[0] === side) ?? null;

/** Null when the product has no name of its own for the side. */
export const surfaceDisplayName = (
  surfaces: TemplateSurface[] | undefined,
  side: string,
): string | null => surfaces?.find(({ key }) => key === side)?.displayName ?? null;

export const isSurfaceDesigned = (instancesBySide: InstancesBySide, side: Side): boolean =>
  instancesBySide[side].length > 0;

/**
 * True for an empty list of sides, as `every` is.
 */
export const allSurfacesDesigned = (instancesBySide: InstancesBySide, sides: Side[]): boolean =>
  sides.every((side) => isSurfaceDesigned(instancesBySide, side));
