import { useDesignStore } from '../design-store';
import {
  allSurfacesDesigned,
  comboByKey,
  defaultComboKey,
  resolveCombos,
  surfacesForCombo,
} from './print-combos';
import { useProductTemplate } from './queries';

/** Which sides of the open design are printed together, and whether each of them has a picture. */
export function usePrintCombo() {
  const category = useDesignStore(({ selectedCategory }) => selectedCategory);
  const selectedKey = useDesignStore(({ selectedComboKey }) => selectedComboKey);
  const { data: template } = useProductTemplate(category);
  const combos = resolveCombos(template);
  // A draft may name a combo that the product has no more. Its first one then counts.
  const effectiveKey = selectedKey ?? defaultComboKey(combos);
  const surfaces = surfacesForCombo(combos, effectiveKey);
  // By itself, so that moving a picture renders nothing here.
  const allDesigned = useDesignStore(({ instancesBySide }) =>
    allSurfacesDesigned(instancesBySide, surfaces),
  );
  return {
    combos,
    selectedCombo: comboByKey(combos, effectiveKey) ?? combos[0] ?? null,
    effectiveKey,
    surfaces,
    templateSurfaces: template?.surfaces,
    allDesigned,
    isMultiSurface: surfaces.length > 1,
  };
}
