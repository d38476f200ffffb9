import { resolve } from 'node:path';

import type { JourneyReport } from '../tests/support/reporter';
import { checkAndroidProject } from './android-project';
import { ensureChromium } from './chromium';
import { run } from './command';
import {
  createProgress,
  finish,
  type Outcome,
  readReport,
  repeatedUnitTests,
  REPORTS,
  step,
  tool,
} from './steps';
import { buildWebApp, QUIET_TOOLS } from './web-build';

async function journeys(): Promise<Outcome> {
  const lacking = await ensureChromium();
  if (lacking) return { passed: 0, problems: [lacking] };
  const file = resolve(REPORTS, 'journeys.json');
  const tellPlace = createProgress('journeys');
  // A journey often waits, so there can be more of them than the runner's own half of the
  // processors. A shared machine can stand still for seconds; what is broken fails each time.
  const finished = await run('playwright test --workers=75% --retries=2', {
    env: { JOURNEY_REPORT: file },
    onOutput: (text) => {
      const place = text.match(/(?<=^✓ )\d+\/\d+(?= )/gm)?.at(-1);
      if (place) tellPlace(place);
    },
  });
  const report = readReport<JourneyReport>(file);
  if (!report) return tool(Promise.resolve(finished));
  report.flaky.forEach((name) => console.log(`Only a repeat passed: ${name}`));
  return report;
}

async function main(): Promise<void> {
  const androidBundle = 'expo export --platform android --output-dir dist/android';
  // The bundler writes a types file that the compiler reads, so these two take turns.
  const bundles = async () => {
    await step('types', tool(run('npm run -s check:types')));
    const webBuild = await step('browser build', tool(buildWebApp()));
    await step('Android bundle', tool(run(androidBundle, { env: QUIET_TOOLS })));
    return webBuild;
  };
  const [webBuild] = await Promise.all([
    bundles(),
    step('format', tool(run('npm run -s check:format'))),
    step('lint', tool(run('npm run -s check:lint'))),
    step('imports', tool(run('npm run -s check:imports'))),
    step('unused code', tool(run('npm run -s check:unused'))),
    step('animations', tool(run('tsx scripts/worklets.ts'))),
    step('Android project', tool(checkAndroidProject())),
  ]);
  // These two get the machine for themselves, because they wait for real answers.
  await step('unit tests', repeatedUnitTests());
  if (webBuild.problems.length === 0) await step('journeys', journeys());
  finish();
}

void main();
