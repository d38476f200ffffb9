import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { relative } from 'node:path';
import { stripVTControlCharacters } from 'node:util';

import type { JSONReport, JSONReportSuite } from '@playwright/test/reporter';

import { checkAndroidProject } from './android-project';
import { ensureChromium } from './chromium';
import { run, type Finished } from './command';
import { buildWebApp, QUIET_TOOLS } from './web-build';

/** A problem is what somebody has to read to know what broke; its first line names it. */
type Outcome = { passed: number; problems: string[] };

const REPORTS = '.cache/reports';
const PROBLEMS_SHOWN = 3;
const LINES_SHOWN = 16;

const outcomes: Outcome[] = [];

/** Leaves out what a stack says about the tools. */
const isTelling = (line: string) => /\S/.test(line) && !/^\s+at .*(node_modules|node:)/.test(line);

async function step(name: string, work: Promise<Outcome>): Promise<Outcome> {
  const start = Date.now();
  const outcome = await work;
  outcomes.push(outcome);
  const { passed, problems } = outcome;
  const mark = problems.length > 0 ? '✗' : '✓';
  const seconds = Math.round((Date.now() - start) / 1000);
  console.log(`${mark} ${name.padEnd(16)} ${String(passed).padStart(5)} passed ${seconds} s`);
  for (const [index, problem] of problems.entries()) {
    const lines = stripVTControlCharacters(problem).split('\n').filter(isTelling);
    const shown = lines.slice(0, index < PROBLEMS_SHOWN ? LINES_SHOWN : 1);
    console.log(shown.map((line) => `    ${line}`).join('\n'));
  }
  return outcome;
}

/** A tool that says by its exit code whether it found a fault. */
async function tool(work: Promise<Finished>): Promise<Outcome> {
  const { ok, output } = await work;
  return ok ? { passed: 1, problems: [] } : { passed: 0, problems: [output] };
}

type UnitReport = {
  numPassedTests: number;
  testResults: {
    name: string;
    message: string;
    assertionResults: { status: string; fullName: string; failureMessages: string[] }[];
  }[];
};

async function unitTests(): Promise<Outcome> {
  const file = `${REPORTS}/unit.json`;
  const finished = await run(`jest --json --outputFile=${file}`);
  const report = readReport<UnitReport>(file);
  if (!report) return tool(Promise.resolve(finished));
  const problems = report.testResults.flatMap(({ name, message, assertionResults }) => {
    const path = relative('.', name);
    const failed = assertionResults.filter(({ status }) => status === 'failed');
    // A file that could not be loaded has a message and no tests.
    if (message && failed.length === 0) return [`${path}\n${message}`];
    return failed.map((test) => `${path}: ${test.fullName}\n${test.failureMessages.join('\n')}`);
  });
  return { passed: report.numPassedTests, problems };
}

async function journeys(): Promise<Outcome> {
  const lacking = await ensureChromium();
  if (lacking) return { passed: 0, problems: [lacking] };
  const file = `${REPORTS}/journeys.json`;
  const env = { PLAYWRIGHT_JSON_OUTPUT_NAME: file };
  // A shared machine can stand still for seconds. What is broken fails each time.
  const finished = await run('playwright test --retries=2 --reporter=json', { env });
  const report = readReport<JSONReport>(file);
  if (!report) return tool(Promise.resolve(finished));
  const all = report.suites.flatMap((suite) => journeysIn(suite, `tests/${suite.title}`));
  for (const { name, tests } of all) {
    if (tests.some(({ status }) => status === 'flaky'))
      console.log(`Only a repeat passed: ${name}`);
  }
  const problems = [
    ...report.errors.map(({ message }) => message ?? 'The journeys could not be loaded'),
    ...all
      .filter(({ ok }) => !ok)
      .map(({ name, tests }) => {
        const errors = tests.flatMap(({ results }) => results.at(-1)?.errors ?? []);
        return [name, ...errors.map(({ message }) => message)].join('\n');
      }),
  ];
  return { passed: report.stats.expected + report.stats.flaky, problems };
}

type Journey = JSONReportSuite['specs'][number] & { name: string };

/** Each with its full name, since groups repeat the titles of others. */
function journeysIn({ specs, suites = [] }: JSONReportSuite, group: string): Journey[] {
  return [
    ...specs.map((spec) => ({ ...spec, name: `${group}: ${spec.title}` })),
    ...suites.flatMap((suite) => journeysIn(suite, `${group}: ${suite.title}`)),
  ];
}

function readReport<Report>(file: string): Report | null {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return null;
  }
}

async function main(): Promise<void> {
  rmSync(REPORTS, { recursive: true, force: true });
  mkdirSync(REPORTS, { recursive: true });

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
    step('Android project', tool(checkAndroidProject())),
  ]);
  // These two get the machine for themselves, because they wait for real answers.
  await step('unit tests', unitTests());
  if (webBuild.problems.length === 0) await step('journeys', journeys());

  const passed = outcomes.reduce((sum, outcome) => sum + outcome.passed, 0);
  const failed = outcomes.reduce((sum, outcome) => sum + outcome.problems.length, 0);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(failed > 0 ? 1 : 0);
}

void main();
