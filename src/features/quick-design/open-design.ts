import { confirm } from '@/components/ui/alert-dialog';
import { emptyWithOwner } from '@/data/unfinished-work';
import { twoDigits } from '@/lib/dates';
import { i18n } from '@/lib/i18n/i18n';

import { type SaveOptions, useDesignStore } from './design-store';
import { deleteDraft } from './drafts/draft-storage';

/** The name that a design gets when the user gives it none: "Draft 03/07 09:05". */
export function defaultDraftName(now = new Date()): string {
  const [month, day, hours, minutes] = [
    now.getMonth() + 1,
    now.getDate(),
    now.getHours(),
    now.getMinutes(),
  ].map(twoDigits);
  return `${i18n._('XiW7hl' /* Draft */)} ${month}/${day} ${hours}:${minutes}`;
}

/**
 * The only way to begin another design: there is one at a time, and the open one may hold edits,
 * which are kept as a draft. `prepare` then fills the empty design, and gives false when it cannot.
 * Only after true is the workbench to be opened.
 */
export async function openDesign(prepare: () => boolean | void): Promise<boolean> {
  if (!keepEdits() && !(await mayLoseEdits())) return false;
  useDesignStore.getState().reset();
  return prepare() !== false;
}

/** While a design is open, the files of its pictures must not be cleared from the cache. */
export function hasOpenDesign(): boolean {
  const { instancesBySide, originalImageUri } = useDesignStore.getState();
  return originalImageUri !== null || Object.values(instancesBySide).some(({ length }) => length);
}

/** False when the design cannot be stored now, such as before the canvas has measured the product. */
export function saveDraftAs(name: string, options?: SaveOptions): boolean {
  try {
    return useDesignStore.getState().saveDraft(name, options) !== '';
  } catch {
    return false;
  }
}

/** A draft may be named after the first product that it became, which tells nothing of the next. */
export function activeDraftName(): string | null {
  const { _activeDraftName, _categoryData, selectedCategory } = useDesignStore.getState();
  const isOfOther = Object.entries(_categoryData).some(
    ([slug, { productTitle }]) =>
      slug !== selectedCategory && productTitle.trim() === _activeDraftName,
  );
  return isOfOther ? null : _activeDraftName;
}

/** Stores what no draft holds yet. False when that is not possible now. */
export function keepEdits(options?: SaveOptions): boolean {
  if (!useDesignStore.getState()._isDirty) return true;
  return saveDraftAs(activeDraftName() ?? defaultDraftName(), { isAutomatic: true, ...options });
}

// When the user changes, the open design goes to the drafts of the one who made it.
emptyWithOwner(() => {
  keepEdits();
  useDesignStore.getState().reset();
});

/** Also deletes the draft that the app has kept by itself, which has no name yet. */
export function discardEdits(): void {
  const { _activeDraftId, _activeDraftName } = useDesignStore.getState();
  if (!_activeDraftId || _activeDraftName !== null) return;
  try {
    deleteDraft(_activeDraftId);
  } catch {
    // What is left of it on a full phone keeps nobody here.
  }
}

export function mayLoseEdits(): Promise<boolean> {
  return new Promise((resolve) => {
    let isAgreed = false;
    confirm({
      title: i18n._('VCtI_4' /* Couldn't save the draft */),
      label: i18n._('Ca2QzD' /* Exit without saving */),
      isDestructive: true,
      onConfirm: () => (isAgreed = true),
      onEnd: () => resolve(isAgreed),
    });
  });
}
