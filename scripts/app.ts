// Here, so that nobody waits for the build only to hear of a wrong option.
import '../backend/core/options';
import { buildWebApp } from './web-build';

async function main(): Promise<void> {
  console.log('Building the app (the first time takes half a minute)');
  const build = await buildWebApp();
  if (!build.ok) {
    console.error(build.output);
    process.exit(1);
  }
  await import('../backend/server');
}

void main();
