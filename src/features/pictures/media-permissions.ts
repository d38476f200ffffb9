import { askWithNotice, type SettingsAlert } from '@/components/ui/ask-with-notice';
import { withPermissionNotice } from '@/components/ui/permission-notice';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import {
  getCameraPermission,
  type PermissionAnswer,
  requestCameraPermission,
} from '@/platform/camera-permission';
import { openAppSettings } from '@/platform/open-url';
import {
  chooseVisiblePhotos,
  getPhotoAccess,
  type PhotoAccess,
  requestPhotoAccess,
} from '@/platform/photo-library';

const logger = getLogger('UI');

/** While the system still asks, a refusal is an answer like any other. */
const onceRefused =
  (alert: () => SettingsAlert) =>
  ({ granted, canAskAgain }: PermissionAnswer): SettingsAlert | null =>
    granted || canAskAgain ? null : alert();

export const ensureCameraPermission = () =>
  askWithNotice({
    kind: 'camera',
    read: getCameraPermission,
    request: requestCameraPermission,
    alertFor: onceRefused(() => ({
      title: i18n._('pOt67c' /* Camera access is off */),
      message: i18n._(
        'EXX-wG' /* Please allow Parvelo to access the camera in system settings … */,
      ),
    })),
  });

/** For adding pictures to the user's photos. */
export const ensureMediaLibraryWritePermission = () =>
  askWithNotice({
    kind: 'mediaLibraryWrite',
    read: () => getPhotoAccess('write'),
    request: () => requestPhotoAccess('write'),
    alertFor: onceRefused(() => ({
      title: i18n._('bWPymh' /* Photo access is off */),
      message: i18n._('XqcTeX' /* In system settings, allow … to save images … */),
    })),
  });

/** For showing the user's photos. */
export const ensureMediaLibraryReadPermission = () =>
  askWithNotice({
    kind: 'mediaLibraryRead',
    read: () => getPhotoAccess('read'),
    request: () => requestPhotoAccess('read'),
    alertFor: onceRefused(() => ({
      title: i18n._('bWPymh' /* Photo access is off */),
      message: i18n._('UrR3T7' /* Please allow Parvelo to access your photos in system … */),
    })),
  });

/** For a user who lets the app see some photos only. Gives the access that holds afterwards. */
export async function requestMoreMediaLibraryAccess(): Promise<PhotoAccess> {
  const { accessPrivileges } = await getPhotoAccess('read');
  if (accessPrivileges !== 'limited') return ensureMediaLibraryReadPermission();
  await withPermissionNotice('mediaLibraryRead', async () => {
    try {
      await chooseVisiblePhotos();
    } catch (error) {
      // Before Android 14 the system has no such question.
      logger.warn('无法唤起系统相册授权，回退到设置', error);
      await openAppSettings();
    }
  });
  return getPhotoAccess('read');
}
