import { startStandIn } from './stand-in';

/** One stand-in backend for the unit tests of a file. Each of them finds it in its first state. */
export function runBackend() {
  const backend = {} as Awaited<ReturnType<typeof startStandIn>>;
  beforeAll(async () => Object.assign(backend, await startStandIn()));
  beforeEach(() => backend.reset());
  afterAll(() => backend.stop());
  return backend;
}
