/*
 * Writes entries on both sides of midnight through the real log file code, then reads the files
 * back.
 */
import { documentFolder, readFile } from '../platform/files';
import { getLogger } from './logger';

// The other tests keep no log file.
jest.mock('@/platform/log-file', () => jest.requireActual('../platform/log-file.ts'));

test('warnings and errors go to the console and to the file of their day', async () => {
  // One second before midnight UTC. An entry's file follows from the moment it is logged, so the
  // two days must not mix.
  jest.useFakeTimers({ now: Date.parse('2026-03-01T23:59:59Z') });
  const warn = jest.spyOn(console, 'warn').mockReturnValue();
  const error = jest.spyOn(console, 'error').mockReturnValue();
  const logger = getLogger('NAV');
  expect(getLogger('NAV')).toBe(logger);
  expect(getLogger('NAVIGATION')).not.toBe(logger);

  logger.debug('hidden');
  logger.info('hidden');
  logger.warn('late', { path: '/a' });
  jest.advanceTimersByTime(1000);
  logger.error('early', new Error('lost'));
  // JSON.stringify throws on a circle, and the entry must still be written, with String(details)
  // instead.
  const circle: Record<string, unknown> = {};
  circle.self = circle;
  logger.error('odd', circle);
  // Lets the last waiting entries reach their file; real timers return before the files are read.
  jest.runAllTimers();
  jest.useRealTimers();

  expect([warn, error].map(({ mock }) => mock.calls.length)).toEqual([1, 2]);
  const file = async (day: string) =>
    Buffer.from(await readFile(`${documentFolder}logs_${day}`)).toString();
  expect(await file('2026-03-01')).toBe(
    '2026-03-01T23:59:59.000Z WARN  NAV             late {"path":"/a"}\n',
  );
  expect(await file('2026-03-02')).toMatch(/ERROR NAV +early {.*"message":"lost".*}\n.* odd .*\n$/);
});
