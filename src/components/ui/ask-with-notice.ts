import { i18n } from '@/lib/i18n/i18n';
import type { PermissionAnswer } from '@/platform/camera-permission';
import { openAppSettings } from '@/platform/open-url';

import { showAlert } from './alert-dialog';
import { type PermissionNoticeKind, withPermissionNotice } from './permission-notice';

export type PermissionRequest<Answer extends PermissionAnswer> = {
  kind: PermissionNoticeKind;
  /** Does not ask the user. */
  read: () => Promise<Answer>;
  request: () => Promise<Answer>;
  /** What to say when only the system's settings can still allow it. */
  alertFor: (refused: Answer) => { title: string; message: string };
};

/** Asks for a permission and says what it is for. A refusal is an answer like any other. */
export async function askWithNotice<Answer extends PermissionAnswer>({
  kind,
  read,
  request,
  alertFor,
}: PermissionRequest<Answer>): Promise<Answer> {
  const current = await read();
  if (current.granted) return current;
  return withPermissionNotice(kind, async () => {
    const answer = await request();
    if (!answer.granted && !answer.canAskAgain) await offerSettings(alertFor(answer));
    return answer;
  });
}

function offerSettings(texts: { title: string; message: string }): Promise<void> {
  return new Promise((resolve) => {
    showAlert({
      ...texts,
      actions: [
        { label: i18n._('jxD-iQ' /* Cancel */), style: 'cancel' },
        { label: i18n._('fFMNwb' /* Open settings */), onPress: () => void openAppSettings() },
      ],
      onEnd: resolve,
    });
  });
}
