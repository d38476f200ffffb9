import { startStandIn } from './stand-in';

/** Tests look at answers without a schema in between. */
export type Json = Awaited<ReturnType<Response['json']>>;
type Answer = { status: number; data: Json; code?: string; message?: string };

/** One stand-in backend for the unit tests of a file. Each of them finds it in its first state. */
export function runBackend() {
  const backend = {} as Awaited<ReturnType<typeof startStandIn>>;
  beforeAll(async () => Object.assign(backend, await startStandIn()));
  beforeEach(() => backend.reset());
  afterAll(() => backend.stop());

  /** Calls as one person; without a handle, as a guest. */
  async function as(username?: string) {
    const cookie = username ? await backend.sessionCookie(username) : '';
    return async (route: string, body?: object, headers = {}): Promise<Answer> => {
      const [method, path] = route.split(' ');
      const isForm = body instanceof FormData;
      const response = await fetch(`${backend.origin}/api${path}`, {
        method,
        headers: { cookie, ...(isForm ? {} : { 'Content-Type': 'application/json' }), ...headers },
        body: isForm ? body : body && JSON.stringify(body),
      });
      const { data, error } = await response.json();
      return { status: response.status, data, ...error };
    };
  }
  return Object.assign(backend, { as });
}
