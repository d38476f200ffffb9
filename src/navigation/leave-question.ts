import { confirm } from '@/components/ui/alert-dialog';
import { i18n } from '@/lib/i18n/i18n';

/** Asks before a page goes on which something was written. */
export function askToLeave(leave: () => void): void {
  confirm({
    title: i18n._('m6t9uv' /* Leave this page? */),
    message: i18n._('EkowV6' /* Unsubmitted text and images will not be saved. */),
    label: i18n._('LKJ7J5' /* Leave */),
    isDestructive: true,
    cancelLabel: i18n._('KveGpm' /* Keep writing */),
    onConfirm: leave,
  });
}
