/**
 * The native half of the push SDK with the service behind it. A call takes `delay` turns; `fate` says
 * what becomes of it. Import this before anything that uses the SDK.
 */
type Fate = 'done' | 'refused' | 'unreachable' | 'lost answer';

export const pushService = {
  account: null as string | null,
  tags: new Set<string>(),
  delay: () => 0,
  /** A call does nothing before this. */
  connection: Promise.resolve(),
  fate: (): Fate => 'done',
};

const operation =
  <Details extends unknown[]>(act: (...details: Details) => void) =>
  async (...details: Details) => {
    const fate = pushService.fate();
    await pushService.connection;
    for (let turns = pushService.delay(); turns > 0; turns -= 1) await Promise.resolve();
    if (fate === 'done' || fate === 'lost answer') act(...details);
    if (fate === 'unreachable' || fate === 'lost answer') throw new Error(fate);
    return { code: fate === 'done' ? '10000' : '10104' };
  };

const { modules } = globalThis.expo as unknown as { modules: Record<string, unknown> };
modules.AliyunPush = {
  bindAccount: operation((userId: string) => (pushService.account = userId)),
  unbindAccount: operation(() => (pushService.account = null)),
  bindDeviceTag: operation((tags: string[]) => tags.forEach((tag) => pushService.tags.add(tag))),
  unbindDeviceTag: operation((tags: string[]) =>
    tags.forEach((tag) => pushService.tags.delete(tag)),
  ),
};
