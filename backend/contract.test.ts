import { contract } from './contract';
import { createStandIn } from './core/stand-in';
import { features } from './features';

test('for each call of the app, the contract says what it answers', () => {
  const { app } = createStandIn({ features, generous: true, serveWebApp: () => {} });
  const routes = app.routes
    .filter(({ method, path }) => method !== 'ALL' && /^\/api\/(?!auth\/)/.test(path))
    .map(({ method, path }) => `${method} ${path.replace('/api', '')}`);
  expect(Object.keys(contract).sort()).toEqual([...new Set(routes)].sort());
});
