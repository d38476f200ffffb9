import { appUpdates } from './app-updates';
import { serveStandIn } from './core/serve';

/** Each feature answers its own calls. Tests seed it by the name that it has here. */
const features = {
  appUpdates,
};
export type Features = typeof features;

serveStandIn(features);
