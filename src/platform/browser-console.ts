/**
 * What the browser twins of the platform modules have in common, and how a person or a journey
 * plays the phone: settings ("wechat.installed"), the calls a twin got, and events from outside.
 * Only files that end in .web.ts(x) import this. It lives in the session's storage, so it survives
 * a reload; a journey fills it before the app's first script through the same key.
 */
type State = {
  settings: Record<string, unknown>;
  calls: { name: string; details?: unknown }[];
  /** Events that nobody has listened to yet. */
  waiting: { name: string; payload?: unknown }[];
};

const STORAGE_KEY = 'parvelo.device';

const listeners = new Map<string, Set<(payload: never) => void>>();

function read(): State {
  const stored = JSON.parse(sessionStorage.getItem(STORAGE_KEY) ?? '{}') as Partial<State>;
  return { settings: {}, calls: [], waiting: [], ...stored };
}

function change(update: (state: State) => void): void {
  const state = read();
  update(state);
  sessionStorage.setItem(STORAGE_KEY, JSON.stringify(state));
}

export function deviceSetting<Value>(name: string, fallback: Value): Value {
  return (read().settings[name] as Value | undefined) ?? fallback;
}

export function recordDeviceCall(name: string, details?: unknown): void {
  change((state) => state.calls.push({ name, details }));
}

/** The details of what happened before anybody listened, which nobody else gets then. */
export function takeMissedEvents<Payload>(name: string): Payload[] {
  const missed = read().waiting.filter((event) => event.name === name);
  if (missed.length > 0) {
    change((state) => {
      state.waiting = state.waiting.filter((event) => event.name !== name);
    });
  }
  return missed.map(({ payload }) => payload as Payload);
}

/** Each event is handed over once: to everybody listening, or later to the first who does. */
export function onDeviceEvent<Payload>(
  name: string,
  listener: (payload: Payload) => void,
): () => void {
  const group = listeners.get(name) ?? new Set();
  listeners.set(name, group.add(listener));
  for (const payload of takeMissedEvents<Payload>(name)) queueMicrotask(() => listener(payload));
  return () => group.delete(listener);
}

function emit(name: string, payload?: unknown): void {
  const group = listeners.get(name);
  if (group?.size) for (const listener of [...group]) listener(payload as never);
  else change((state) => state.waiting.push({ name, payload }));
}

function set(name: string, value: unknown): void {
  change((state) => {
    state.settings[name] = value;
  });
  emit(`setting:${name}`, value);
}

/** For journeys and for the browser's own console: `parveloDevice.emit('wechat.launch', …)`. */
export const parveloDevice = { set, emit, calls: () => read().calls };
Object.assign(globalThis, { parveloDevice });
