import { showAlert } from '@/components/ui/alert-dialog';
import { i18n } from '@/lib/i18n/i18n';

import { useDesignStore } from './design-store';
import { deleteDraft } from './drafts/draft-storage';

/** The name that a design gets when the user gives it none: "Draft 03/07 09:05". */
export function defaultDraftName(now = new Date()): string {
  const [month, day, hours, minutes] = [
    now.getMonth() + 1,
    now.getDate(),
    now.getHours(),
    now.getMinutes(),
  ].map((part) => String(part).padStart(2, '0'));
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

/** Stores what no draft holds yet. False when that is not possible now. */
export function keepEdits(): boolean {
  const { _isDirty, _activeDraftName, saveDraft } = useDesignStore.getState();
  if (!_isDirty) return true;
  try {
    return saveDraft(_activeDraftName ?? defaultDraftName()) !== '';
  } catch {
    return false;
  }
}

/**
 * The system may end the app once it is in the background. Then the design is among the drafts;
 * otherwise nothing changes, and the user is still asked what becomes of it.
 */
export function keepForRestart(): void {
  const { _isDirty, _activeDraftName, saveDraft } = useDesignStore.getState();
  if (!_isDirty) return;
  try {
    saveDraft(_activeDraftName ?? defaultDraftName(), { isProvisional: true });
  } catch {
    // There is nobody to tell.
  }
}

/** The user does not want the design. A draft without a name was never asked for. */
export function discardEdits(): void {
  const { _activeDraftId, _activeDraftName } = useDesignStore.getState();
  if (_activeDraftId && _activeDraftName === null) deleteDraft(_activeDraftId);
}

export function mayLoseEdits(): Promise<boolean> {
  return new Promise((resolve) => {
    let isAgreed = false;
    showAlert({
      title: i18n._('VCtI_4' /* Couldn't save the draft */),
      actions: [
        { label: i18n._('jxD-iQ' /* Cancel */), style: 'cancel' },
        {
          label: i18n._('Ca2QzD' /* Exit without saving */),
          style: 'destructive',
          onPress: () => (isAgreed = true),
        },
      ],
      onEnd: () => resolve(isAgreed),
    });
  });
}
