import { Hono } from 'hono';

import { createAuth } from '../auth/auth';
import { contract } from '../contract';
import { createAgenda } from './agenda';
import { readPromised } from './answer-fields';
import { HERE, type Env } from './answers';
import type { Feature, Toolkit } from './feature';
import { FIRST_PEOPLE } from './first-people';
import { createOnce } from './once';
import { createPeople, type Tables } from './people';
import { Refusal } from './refusal';
import { createRequestLog } from './request-log';
import { createSwitches } from './switches';
import { createUploads } from './uploads';
import { answerInLanguage } from './wording';

export type StandIn = ReturnType<typeof createStandIn>;
type Options = {
  features: Record<string, Feature>;
  /** Adds the routes of the browser app, which come last. */
  serveWebApp: (app: Hono<Env>) => void;
  generous: boolean;
};

/** The whole backend in its first state. To start afresh, create another. */
export function createStandIn({ features, serveWebApp, generous }: Options) {
  const tables: Tables = { user: [], account: [], session: [], verification: [] };
  const people = createPeople(tables);
  // Journeys would only meet guides and pop-ups on their way.
  people.signUps.areNewcomers = !generous;
  FIRST_PEOPLE.forEach((person) => people.add(person));
  const auth = createAuth(tables, people, { generous });
  const log = createRequestLog();
  const switches = createSwitches();
  const agenda = createAgenda();
  /** Whether they go without all that the server may leave out. */
  const answers = { areLean: false };

  const app = new Hono<Env>();
  app.onError((error) => {
    if (error instanceof Refusal) return error.toResponse();
    console.error(error);
    return new Refusal('INTERNAL_ERROR').toResponse();
  });
  app.use(async (call, next) => {
    const viewerId = await auth.viewerId(call.req.raw.headers);
    call.set('viewer', (viewerId && people.byId(viewerId)) || null);
    await next();
  });
  app.use(log.middleware, switches.middleware, async (_call, next) => {
    agenda.catchUp();
    await next();
  });
  app.use('/api/*', async (call, next) => {
    await next();
    // Only pictures say something else.
    if (!call.res.headers.has('Cache-Control')) call.header('Cache-Control', 'no-store');
    if (!call.res.headers.get('Content-Type')?.includes('json')) return;
    const text = answerInLanguage(call, await readPromised(contract, call, answers.areLean));
    call.res = new Response(text.replaceAll(HERE, new URL(call.req.url).origin), call.res);
  });

  const api = app.basePath('/api');
  api.on(['GET', 'POST'], '/auth/*', (call) => auth.answer(call.req.raw));
  const stores = new Map<unknown, unknown>();
  const toolkit: Toolkit = {
    api,
    site: app,
    people,
    once: createOnce(),
    at: agenda.at,
    uploads: createUploads(app),
    shared<Store>(create: (toolkit: Toolkit) => Store) {
      if (!stores.has(create)) stores.set(create, create(toolkit));
      return stores.get(create) as Store;
    },
  };
  const seeds: Record<string, ((state: never) => void) | undefined> = {};
  for (const [name, feature] of Object.entries(features)) seeds[name] = feature(toolkit)?.seed;
  agenda.catchUp();
  api.all('*', ({ req }) => {
    console.error(`No feature in backend/features.ts answers ${req.method} ${req.path}`);
    throw new Refusal('NOT_FOUND');
  });
  serveWebApp(app);

  return { app, people, auth, log, switches, seeds, answers };
}
