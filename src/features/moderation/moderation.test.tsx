import { act, waitFor } from '@testing-library/react-native';

import { storage } from '@/lib/storage';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useBlockedUsersSync } from './queries';
import { submitReportGateway } from './api';
import { type PendingReport, useModerationStore } from './moderation-store';
import { drainPendingReports } from './pending-reports';
import { reportInputSchema } from './schema';
import { useUnblockUser } from './mutations';

const app = runGallery();
const REPORTS = 'POST /moderation/reports';
const state = () => useModerationStore.getState();

const pendingReport = (clientId: string): PendingReport => ({
  targetType: 'user',
  targetId: app.people.named('shuyao').id,
  reasonCode: 'other',
  note: '',
  clientId,
  queuedAt: 1,
});

test('of the reports that wait, only those that the server takes are gone', async () => {
  await app.signInAs('linxi');
  for (const clientId of ['a', 'b', 'c', 'd']) state().enqueueReport(pendingReport(clientId));
  app.switches.arm(REPORTS, {});
  app.switches.arm(REPORTS, { status: 500 });
  app.switches.arm(REPORTS, { status: 200, code: 'CLOSED' });
  await drainPendingReports();
  const sent = app.calls(REPORTS).map(({ body }) => body as PendingReport);
  expect(sent.map(({ clientId }) => clientId)).toEqual(['a', 'b', 'c', 'd']);
  expect(sent[0]).not.toHaveProperty('queuedAt');
  expect(state().pendingReports.map(({ clientId }) => clientId)).toEqual(['b', 'c']);
  expect(JSON.parse(storage.getString('moderation-v1')!).state.pendingReports).toHaveLength(2);
});

test('each new report has an id of its own', async () => {
  await app.signInAs('linxi');
  const report = reportInputSchema.parse(pendingReport(''));
  await submitReportGateway(report);
  await submitReportGateway(report);
  const [one, other] = app
    .calls(REPORTS)
    .slice(-2)
    .map(({ body }) => (body as PendingReport).clientId);
  expect(one).toMatch(/^[0-9a-z]+-[0-9a-z]{1,8}$/);
  expect(other).not.toBe(one);
});

test("the server's list takes the place of this phone's, for each user anew", async () => {
  const shuyao = app.people.named('shuyao').id;
  app.seed({ moderationBlocks: { linxi: ['shuyao'] } });
  state().addBlock({ userId: 'somebody', name: 'Somebody', blockedAt: 1 });
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(() => ({
    sync: useBlockedUsersSync(),
    unblock: useUnblockUser().mutateAsync,
  }));
  await waitFor(() => expect(Object.keys(state().blocks)).toEqual([shuyao]));
  expect(state().blocks[shuyao]).toEqual({
    userId: shuyao,
    name: '舒遥',
    avatar: expect.any(String),
    blockedAt: expect.any(Number),
    ownerId: app.people.named('linxi').id,
  });

  // A list that was read while the block was being lifted still has it.
  const release = app.hold('DELETE /moderation/blocks/:id');
  let done: Promise<unknown> | undefined;
  await act(async () => {
    done = result.current.unblock(shuyao);
  });
  await act(async () => state().addBlock({ userId: shuyao, name: '', blockedAt: 1 }));
  await release();
  await act(async () => done);
  expect(state().blocks).toEqual({});

  state().addBlock({ userId: 'somebody', name: 'Somebody', blockedAt: 1 });
  await act(async () => app.signInAs('shuyao'));
  await waitFor(() => expect(state().blocks).toEqual({}));
  await unmount();
});

test('a stored report that nobody can read costs none of the others', async () => {
  const pendingReports = [{ ...pendingReport('a'), targetType: 'song' }, pendingReport('b')];
  storage.set('moderation-v1', JSON.stringify({ state: { pendingReports }, version: 0 }));
  await useModerationStore.persist.rehydrate();
  expect(state().pendingReports.map(({ clientId }) => clientId)).toEqual(['b']);
  expect(app.takeUnusable()).toHaveLength(1);
});
