/*
 * Plays the identity check in a browser, where a dialog asks the person for its outcome. The
 * chosen label becomes a KycResultCode through ANSWERS, and verify returns that code, with the
 * path of a written placeholder film when the caller asks for one. Calls to install and verify are
 * recorded.
 */
import { recordDeviceCall } from './browser-console';
import { cacheFolder, writeFile } from './files';
import { KycResultCode } from './kyc-codes';
import { visitOutsideApp } from './outside-app';

const ANSWERS = {
  'Card and face match': KycResultCode.SUCCESS,
  "They don't match": KycResultCode.VERIFY_FAILED,
  'Leave the check': KycResultCode.INTERRUPTED,
  'No connection': KycResultCode.NETWORK_ERROR,
  'Wrong time on the phone': KycResultCode.DEVICE_TIME_ERROR,
  'Camera fails': KycResultCode.SYSTEM_ERROR,
};

/** A page with the possible outcomes takes the place of the camera. */
export const kyc: typeof import('./kyc').kyc = {
  install: () => recordDeviceCall('kyc.install'),
  getMetaInfo: () => JSON.stringify({ deviceType: 'browser' }),
  async verify(certifyId, { text, returnVideo } = {}) {
    recordDeviceCall('kyc.verify', { certifyId, text });
    const code = await visitOutsideApp<number>({
      app: 'Identity check',
      text: 'What does the camera see?',
      answers: ANSWERS,
      // The dialog closes only after this has finished, so verify cannot return while the request
      // is still running.
      onAnswer: async (answer) => {
        if (answer !== KycResultCode.VERIFY_FAILED) return;
        const address = `/identity-check/${encodeURIComponent(certifyId)}`;
        await fetch(address, { method: 'POST' });
      },
    });
    if (!returnVideo) return { code };
    // The film does not depend on the code: a caller that sets returnVideo gets a path after a
    // failed check too.
    const film = `${cacheFolder}identity-check/${certifyId}.mp4`;
    writeFile(film, 'A film of the face');
    return { code, videoFilePath: film };
  },
  setCustomUIConfig: () => {},
  setCustomTxtConfig: () => {},
};
