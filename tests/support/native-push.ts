/**
 * The native half of the push SDK with the service behind it. A call takes `delay` turns; `fate` says
 * what becomes of it. Import this before anything that uses the SDK.
 */
type Fate = 'done' | 'refused' | 'unreachable' | 'lost answer' | 'no answer';

export const pushService = {
  account: null as string | null,
  tags: new Set<string>(),
  starts: 0,
  /** By their ids, with the group that they are in. */
  channels: new Map<string, string>(),
  tap: (_notification: object) => {},
  delay: () => 0,
  /** A call does nothing before this. */
  connection: Promise.resolve(),
  fate: (_call: string): Fate => 'done',
};

const operation =
  <Details extends unknown[]>(name: string, act: (...details: Details) => void) =>
  async (...details: Details) => {
    const fate = pushService.fate(name);
    await pushService.connection;
    if (fate === 'no answer') await new Promise(() => {});
    for (let turns = pushService.delay(); turns > 0; turns -= 1) await Promise.resolve();
    if (fate === 'done' || fate === 'lost answer') act(...details);
    if (fate === 'unreachable' || fate === 'lost answer') throw new Error(fate);
    return { code: fate === 'done' ? '10000' : '10104' };
  };

const nothing = () => {};
const groups = new Set<string>();

const { modules } = globalThis.expo as unknown as { modules: Record<string, unknown> };
modules.AliyunPush = {
  setLogLevel: operation('setLogLevel', nothing),
  initPush: operation('initPush', () => (pushService.starts += 1)),
  getDeviceId: async () => (pushService.starts > 0 ? 'phone' : ''),
  createAndroidChannelGroup: operation('createAndroidChannelGroup', (id: string) => groups.add(id)),
  createAndroidChannel: operation(
    'createAndroidChannel',
    ({ id, groupId }: { id: string; groupId: string }) => {
      if (groups.has(groupId)) pushService.channels.set(id, groupId);
    },
  ),
  initAndroidThirdPush: operation('initAndroidThirdPush', nothing),
  addNotificationOpenedCallback: (listener: typeof pushService.tap) => (pushService.tap = listener),
  addNotificationClickedWithNoAction: nothing,
  addNotificationCallback: nothing,
  addMessageCallback: nothing,
  bindAccount: operation('bindAccount', (userId: string) => (pushService.account = userId)),
  unbindAccount: operation('unbindAccount', () => (pushService.account = null)),
  bindDeviceTag: operation('bindDeviceTag', (tags: string[]) =>
    tags.forEach((tag) => pushService.tags.add(tag)),
  ),
  unbindDeviceTag: operation('unbindDeviceTag', (tags: string[]) =>
    tags.forEach((tag) => pushService.tags.delete(tag)),
  ),
};
