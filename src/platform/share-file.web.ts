import { deviceSetting, recordDeviceCall } from './browser-console';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./share-file');

export const canShareFiles: Native['canShareFiles'] = async () =>
  deviceSetting('share.available', true);

export const shareFile: Native['shareFile'] = async (uri, { mimeType, dialogTitle }) => {
  recordDeviceCall('share.file', { uri, mimeType, dialogTitle });
  const answers = { Send: true, Cancel: false };
  const isSent = await visitOutsideApp({ app: 'Android', text: dialogTitle, answers });
  if (!isSent) throw new Error('The user did dismiss the share sheet');
};
