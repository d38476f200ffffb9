import { askWithNotice } from '@/components/ui/ask-with-notice';
import { i18n } from '@/lib/i18n/i18n';
import {
  getCameraPermission,
  type PermissionAnswer,
  requestCameraPermission,
} from '@/platform/camera-permission';

/** Asks for the camera, and offers the system's settings when the system will not ask any more. */
export const ensureCameraPermission = (): Promise<PermissionAnswer> =>
  askWithNotice({
    kind: 'camera',
    read: getCameraPermission,
    request: requestCameraPermission,
    alertFor: ({ granted, canAskAgain }) =>
      granted || canAskAgain
        ? null
        : {
            title: i18n._('pOt67c' /* Camera access is off */),
            message: i18n._(
              'EXX-wG' /* Please allow Parvelo to access the camera in system settings … */,
            ),
          },
  });
