import { isRestartHeld } from '@/lib/restart-hold';
import type { KycSdk, KycVerifyResult } from '@/platform/kyc';

import { runGallery } from '../../../../tests/support/unit-gallery';

const FILM = 'file:///cache/face.mp4';
const check = jest.fn<Promise<KycVerifyResult>, Parameters<KycSdk['verify']>>();
const getMetaInfo = jest.fn(() => 'a phone');
// The native half is looked up when the app's own modules load.
(globalThis.expo.modules as Record<string, unknown>).AliyunKyc = {
  install: () => {},
  getMetaInfo,
  verify: check,
};

const app = runGallery();
const { runKycFlow } = jest.requireActual<typeof import('./flow')>('./flow');
const files = jest.requireActual<typeof import('@/platform/files')>('@/platform/files');

const waits: number[] = [];
const run = () => runKycFlow({ sleep: async (milliseconds) => void waits.push(milliseconds) });
const RESULT = 'POST /kyc/app-result';

beforeEach(async () => {
  waits.length = 0;
  check.mockReset();
  check.mockImplementation(async () => {
    files.writeFile(FILM, 'film');
    return { code: 1000, videoFilePath: FILM };
  });
  app.seed({ identityCheck: { of: { shuyao: { status: 'NONE' } }, next: {} } });
  await app.signInAs('shuyao');
});

test('the server alone decides, and no film of the face stays', async () => {
  check.mockImplementationOnce(async () => {
    // An update must wait: its restart would lose the check.
    expect(isRestartHeld()).toBe(true);
    files.writeFile(FILM, 'film');
    return { code: 2006, videoFilePath: FILM.replace('file://', '') };
  });
  expect(await run()).toEqual({ type: 'verified' });
  expect(files.fileExists(FILM)).toBe(false);
  expect(isRestartHeld()).toBe(false);
  expect(check.mock.calls[0]).toEqual([
    expect.stringMatching(/^certify-/),
    expect.objectContaining({ returnVideo: true }),
  ]);
  // Verified by now, so nobody has to hold a card before the camera again.
  expect(await run()).toEqual({ type: 'verified' });
  expect(check).toHaveBeenCalledTimes(1);
});

test.each([
  [29, 'verified', 29],
  [30, 'pending', 29],
])('a verdict that comes after %s answers ends as %s', async (pending, type, waited) => {
  app.seed({ identityCheck: { next: { pending } } });
  expect(await run()).toEqual({ type });
  expect(waits).toEqual(Array(waited).fill(2000));
});

test.each([
  [1003, { type: 'cancelled' }],
  [2002, { type: 'error', message: '网络不通，请重试' }],
  [1001, { type: 'error', message: '认证没有完成，请重试' }],
  [4711, { type: 'error', message: '认证没有完成，请重试' }],
])('after code %s nobody asks the server', async (code, outcome) => {
  const before = app.calls(RESULT).length;
  check.mockResolvedValueOnce({ code });
  expect(await run()).toEqual(outcome);
  expect(app.calls(RESULT)).toHaveLength(before);
});

test.each([
  ['POST /kyc/app-init', { status: 429, code: 'RATE_LIMITED' }, '认证次数太多，请稍后再试'],
  ['POST /kyc/app-init', { status: 400, message: '维护中' }, '维护中'],
  ['POST /kyc/app-init', { loseAnswer: true }, '无法开始认证，请重试'],
  [RESULT, { status: 409, code: 'ID_ALREADY_USED' }, '这个证件已用于其他账号'],
  [RESULT, { loseAnswer: true, times: 2 }, '暂时查不到认证结果，请稍后再看'],
])('%s that ends with %j says why', async (route, fate, message) => {
  app.switches.arm(route, fate);
  expect(await run()).toEqual({ type: 'error', message });
});

test('a failed check and an unreadable phone are told apart', async () => {
  app.seed({ identityCheck: { next: { fails: true } } });
  expect(await run()).toEqual({ type: 'failed', message: '认证未通过，请重试' });
  getMetaInfo.mockImplementationOnce(() => {
    throw new Error('No camera');
  });
  expect(await run()).toEqual({ type: 'error', message: '无法读取设备信息，请重试' });
});

test('after a change of account, nobody asks for the verdict of the one before', async () => {
  check.mockImplementationOnce(async () => {
    await app.signInAs('linxi');
    return { code: 1000 };
  });
  const before = app.calls(RESULT).length;
  expect(await run()).toEqual({ type: 'cancelled' });
  expect(app.calls(RESULT)).toHaveLength(before);
});
