/*
 * Plays the phone's share sheet in a browser. A share is first recorded as a device call, then
 * `send` shows the text, and for a file its picture, and waits for the user's choice.
 */
import { deviceSetting, recordDeviceCall } from './browser-console';
import { displayUri } from './files.web';
import { visitOutsideApp } from './outside-app';

type Native = typeof import('./share-file');

export const canShareFiles: Native['canShareFiles'] = async () =>
  deviceSetting('share.available', true);

export const shareFile: Native['shareFile'] = async (uri, { mimeType, dialogTitle }) => {
  recordDeviceCall('share.file', { uri, mimeType, dialogTitle });
  await send(dialogTitle, displayUri(uri));
};

export const shareText: Native['shareText'] = async (message, dialogTitle) => {
  recordDeviceCall('share.text', { message, dialogTitle });
  // Without a title the filter leaves the message alone, with no empty line above it.
  await send([dialogTitle, message].filter(Boolean).join('\n'));
};

async function send(text: string, picture?: string): Promise<void> {
  const answers = { Send: true, Cancel: false };
  const isSent = await visitOutsideApp({ app: 'Android', text, picture, answers });
  // Cancel answers false, which rejects the caller's promise.
  if (!isSent) throw new Error('The user did dismiss the share sheet');
}
