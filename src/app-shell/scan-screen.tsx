import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';

import { showError } from '@/components/ui/toast';

import { useAuthActionGate } from '@/features/auth/auth-gate';
import { toAppUrlHref } from '@/navigation/app-links';
import { openChosenLink } from '@/navigation/open-link';
import { QrScannerView } from './qr-scanner-view';

export function ScanScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const gate = useAuthActionGate('/shop-qr');
  function open(text: string) {
    const destination = toAppUrlHref(text);
    if (destination) {
      openChosenLink(destination, 'replace');
      return;
    }
    showError(_('sDYX7v' /* This isn't a Parvelo code */));
    router.back();
  }
  return (
    <QrScannerView
      onScan={open}
      onClose={router.back}
      onMyQrPress={() => gate.run(() => router.replace('/shop-qr'))}
    />
  );
}
