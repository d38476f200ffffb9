import { useEffectEvent, useLayoutEffect, useState } from 'react';

import { showError } from '@/components/ui/toast';
import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import type { GalleryTemplate } from '@/features/gallery/templates/schema';
import { API_ORIGIN, ASSET_ORIGIN, STATIC_ASSET_ORIGIN } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';

import { hasPrompt } from '../prompt-language';
import { startingPrompt } from '../template-editor-model';
import type { PromptMode } from '../template-prompt-toolbar';
import { useTemplateEditorStore } from './template-editor-store';

/** What somebody comes with who opens the editor. */
export type EditorVisit = {
  template: GalleryTemplate;
  /** A picture for the template, the input that is to take it, and where it can be seen. */
  assetId?: string;
  preparedInputId?: string;
  sourceImageUrl?: string;
  /** The work that is made again. */
  sourceWorkId?: string;
  /** An earlier generation, to be taken up again. */
  restored?: GalleryTaskInput;
  resultAction?: 'edit-prompt' | 'continue';
  initialMode: PromptMode;
  initialPrompt?: string;
};

/** How the editor opens. `problem` is a text for why it opens in another way than was asked for. */
export type EditorOpening = { mode: PromptMode; fullPrompt: string; problem?: string };

export const isPromptEditorHidden = (template: GalleryTemplate) =>
  !hasPrompt(template) ||
  (Boolean(template.kind) && template.kind !== 'PROMPT') ||
  template.hidePromptEditor === true;

/**
 * A link can name any address. A stranger's picture must not look like one that the user has chosen,
 * and its server would learn who opened the link.
 */
function isOwnPicture(url: string): boolean {
  try {
    return [ASSET_ORIGIN, STATIC_ASSET_ORIGIN, API_ORIGIN].includes(new URL(url).origin);
  } catch {
    return false;
  }
}

/** Puts the starting values of a visit into the store. */
export function fillEditor(visit: Omit<EditorVisit, 'initialMode'>): void {
  const { template, assetId, preparedInputId, sourceWorkId, restored } = visit;
  const sourceImageUrl =
    visit.sourceImageUrl && isOwnPicture(visit.sourceImageUrl) ? visit.sourceImageUrl : undefined;
  const { initialize, restore } = useTemplateEditorStore.getState();
  if (restored) restore(template, restored);
  else initialize(template, assetId, Boolean(sourceWorkId), preparedInputId, sourceImageUrl);
}

export function openEditor(visit: EditorVisit): EditorOpening {
  const { template, initialMode, initialPrompt, resultAction } = visit;
  fillEditor(visit);
  const { values, promptOverride, setPromptOverride } = useTemplateEditorStore.getState();
  const wantsFree =
    initialMode === 'free' ||
    Boolean(initialPrompt) ||
    resultAction === 'edit-prompt' ||
    (resultAction === 'continue' && promptOverride.trim() !== '');
  const isHidden = isPromptEditorHidden(template);
  if (wantsFree && !isHidden) {
    const fullPrompt = startingPrompt(template, values, promptOverride, initialPrompt);
    if (fullPrompt) {
      setPromptOverride(fullPrompt);
      return { mode: 'free', fullPrompt };
    }
  }
  setPromptOverride('');
  return {
    mode: 'quick',
    fullPrompt: promptOverride,
    problem: !wantsFree
      ? undefined
      : isHidden
        ? 'mciO-J' /* The full prompt of this template can't be edited */
        : 'm8To0T' /* No prompt to edit yet */,
  };
}

/** Opens the editor before its first frame, which must show what has just been put into the store. */
export function useEditorOpening(visit: EditorVisit): EditorOpening | null {
  const [opening, setOpening] = useState<EditorOpening | null>(null);
  const open = useEffectEvent(() => {
    // Runs again when the user comes back from several screens above, with everything filled in.
    if (opening) return;
    const result = openEditor(visit);
    if (result.problem) showError(i18n._(result.problem));
    setOpening(result);
  });
  // eslint-disable-next-line react-hooks/set-state-in-effect
  useLayoutEffect(() => open(), []);
  return opening;
}
