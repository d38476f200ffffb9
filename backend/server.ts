import { appUpdates } from './app-updates';
import { serveStandIn } from './core/serve';
import { customerService } from './customer-service';
import { pictures } from './pictures';
import { sitePages } from './site-pages';

/** Each feature answers its own calls. Tests seed it by the name that it has here. */
const features = {
  appUpdates,
  customerService,
  pictures,
  sitePages,
};
export type Features = typeof features;

serveStandIn(features);
