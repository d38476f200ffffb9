import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { relative } from 'node:path';
import { stripVTControlCharacters } from 'node:util';

import { asArguments, run, type Finished } from './command';

/** A problem is what somebody has to read to know what broke; its first line names it. */
export type Outcome = { passed: number; problems: string[] };

export const REPORTS = '.cache/reports';
const PROBLEMS_SHOWN = 10;
const LINES_SHOWN = 40;

const outcomes: Outcome[] = [];

rmSync(REPORTS, { recursive: true, force: true });
mkdirSync(REPORTS, { recursive: true });

/** Leaves out what a stack says about the tools. */
const isTelling = (line: string) =>
  /\S/.test(line) && !/^\s+at .*(node_modules|node:|\(<anonymous>\))/.test(line);

const BETWEEN_LINES_MS = 60_000;

/** Tells how far long work is: in a terminal on one line that changes, elsewhere now and then. */
export function createProgress(name: string): (place: string) => void {
  let toldAt = Date.now();
  return (place) => {
    const line = `… ${name.padEnd(16)} ${place}`;
    // What is printed next covers it.
    if (process.stdout.isTTY) process.stdout.write(`${line}\r`);
    else if (Date.now() >= toldAt + BETWEEN_LINES_MS) {
      toldAt = Date.now();
      console.log(line);
    }
  };
}

/** Prints how a piece of work went, with its problems. */
export async function step(name: string, work: Promise<Outcome>): Promise<Outcome> {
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
    const left = index < PROBLEMS_SHOWN ? lines.length - shown.length : 0;
    if (left > 0) shown.push(`… and ${left} more lines`);
    console.log(shown.map((line) => `    ${line}`).join('\n'));
  }
  return outcome;
}

/** A tool that says by its exit code whether it found a fault. */
export async function tool(work: Promise<Finished>): Promise<Outcome> {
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

/** All of them, or those of the given files. */
export async function unitTests(files: string[] = []): Promise<Outcome> {
  const file = `${REPORTS}/unit.json`;
  const chosen = files.length > 0 ? `--runTestsByPath ${asArguments(files)}` : '';
  const finished = await run(`jest --json --outputFile=${file} ${chosen}`);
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

/** The same, with another try for the files that failed: what is broken fails each time. */
export async function repeatedUnitTests(files?: string[]): Promise<Outcome> {
  const first = await unitTests(files);
  const failed = first.problems.map((problem) => problem.split(/[:\n]/, 1)[0] ?? '');
  if (failed.length === 0 || !failed.every(existsSync)) return first;
  const { problems } = await unitTests([...new Set(failed)]);
  const recovered = Math.max(0, first.problems.length - problems.length);
  if (recovered > 0) console.log(`Only a repeat passed, of: ${failed.join(', ')}`);
  return { passed: first.passed + recovered, problems };
}

export function readReport<Report>(file: string): Report | null {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    return null;
  }
}

/** Sums all steps up in the last line, and ends the command. */
export function finish(): never {
  const passed = outcomes.reduce((sum, outcome) => sum + outcome.passed, 0);
  const failed = outcomes.reduce((sum, outcome) => sum + outcome.problems.length, 0);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(failed > 0 ? 1 : 0);
}
