import { i18n } from '@/lib/i18n/i18n';
import { openAppSettings } from '@/platform/open-url';

import { confirm } from './alert-dialog';
import { type PermissionNoticeKind, withPermissionNotice } from './permission-notice';

export type SettingsAlert = {
  title: string;
  message: string;
  cancelLabel?: string;
  /** Opens another page than the one about this app. */
  openSettings?: () => unknown;
};

type Question<Answer> = {
  kind: PermissionNoticeKind;
  /** Looks without asking the user. */
  read: () => Promise<Answer>;
  request: () => Promise<Answer>;
  /** For an answer that only the system's settings can change; otherwise null. */
  alertFor: (answer: Answer) => SettingsAlert | null;
};

/** Asks for a permission, unless it is given already, and says meanwhile what it is for. */
export async function askWithNotice<Answer extends { granted: boolean }>({
  kind,
  read,
  request,
  alertFor,
}: Question<Answer>): Promise<Answer> {
  const current = await read();
  if (current.granted) return current;
  return withPermissionNotice(kind, async () => {
    const answer = await request();
    const alert = alertFor(answer);
    if (alert) await offerSettings(alert);
    return answer;
  });
}

/** Ends with the alert, however that ends. */
export const offerSettings = ({
  title,
  message,
  cancelLabel = i18n._('jxD-iQ' /* Cancel */),
  openSettings = openAppSettings,
}: SettingsAlert): Promise<void> =>
  new Promise((resolve) => {
    confirm({
      title,
      message,
      label: i18n._('fFMNwb' /* Open settings */),
      cancelLabel,
      onConfirm: () => void openSettings(),
      onEnd: resolve,
    });
  });
