import { serveStandIn } from './core/serve';
import { features } from './features';

serveStandIn(features);
