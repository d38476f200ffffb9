import { showAlert } from '@/components/ui/alert-dialog';
import { withPermissionNotice } from '@/components/ui/permission-notice';
import { i18n } from '@/lib/i18n/i18n';
import {
  getCameraPermission,
  type PermissionAnswer,
  requestCameraPermission,
} from '@/platform/camera-permission';
import { openAppSettings } from '@/platform/open-url';

/** Asks for the camera, and offers the system's settings when the system will not ask any more. */
export async function ensureCameraPermission(): Promise<PermissionAnswer> {
  const current = await getCameraPermission();
  if (current.granted) return current;
  return withPermissionNotice('camera', async () => {
    const answer = await requestCameraPermission();
    if (!answer.granted && !answer.canAskAgain) await offerSettings();
    return answer;
  });
}

function offerSettings(): Promise<void> {
  return new Promise((resolve) => {
    showAlert({
      title: i18n._('pOt67c' /* Camera access is off */),
      message: i18n._(
        'EXX-wG' /* Please allow Parvelo to access the camera in system settings … */,
      ),
      actions: [
        { label: i18n._('jxD-iQ' /* Cancel */), style: 'cancel' },
        { label: i18n._('fFMNwb' /* Open settings */), onPress: () => void openAppSettings() },
      ],
      onEnd: resolve,
    });
  });
}
