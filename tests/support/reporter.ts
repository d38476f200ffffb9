import { readFileSync, writeFileSync } from 'node:fs';
import { relative } from 'node:path';
import { stripVTControlCharacters as plain } from 'node:util';

import type {
  FullConfig,
  FullResult,
  Reporter,
  Suite,
  TestCase,
  TestError,
  TestResult,
} from '@playwright/test/reporter';

/** What `npm test` reads, when it names a file for it. */
export type JourneyReport = { passed: number; flaky: string[]; problems: string[] };

/** Tells of each failed journey what somebody needs to mend it, and of the others one line. */
export default class JourneyReporter implements Reporter {
  private readonly report: JourneyReport = { passed: 0, flaky: [], problems: [] };
  private total = 0;

  onBegin(_config: FullConfig, suite: Suite): void {
    this.total = suite.allTests().length;
  }

  onTestEnd(test: TestCase, result: TestResult): void {
    const name = nameOf(test);
    if (result.status === 'skipped') return;
    if (test.outcome() === 'flaky') this.report.flaky.push(name);
    if (test.ok()) {
      this.report.passed += 1;
      const { passed, problems } = this.report;
      const place = `${passed + problems.length}/${this.total}`;
      console.log(`✓ ${place} ${name} (${(result.duration / 1000).toFixed(1)} s)`);
    } else if (test.results.length <= test.retries) {
      console.log(`↻ ${name}`);
    } else {
      this.tell([name, ...result.errors.map(describe), ...circumstances(result)].join('\n'));
    }
  }

  onError(error: TestError): void {
    this.tell(describe(error));
  }

  onEnd({ status }: FullResult): void {
    const { passed, problems } = this.report;
    console.log(
      `\n${passed} passed, ${problems.length} failed${status === 'interrupted' ? ', interrupted' : ''}`,
    );
    const file = process.env.JOURNEY_REPORT;
    if (file) writeFileSync(file, JSON.stringify(this.report));
  }

  private tell(problem: string): void {
    this.report.problems.push(problem);
    console.log(`\n✗ ${problem}\n`);
  }
}

function nameOf(test: TestCase): string {
  const [, , file, ...titles] = test.titlePath();
  return `tests/${file}: ${titles.join(': ')}`;
}

/** Of the runner's tries: which element it looked for, and what was in the way. */
const TELLING = /waiting for (?!element)|intercepts|is not/;

/** The message with what the tries tell beyond it, and the line of the journey it came from. */
function describe({ message, stack, value }: TestError): string {
  const [error = '', log = ''] = plain(message ?? value ?? '').split(/\n+Call log:/);
  const tries = /Timeout \d+ms/.test(error) ? log.split('\n') : [];
  const told = tries.filter((line) => TELLING.test(line)).map((line) => line.trim());
  const text = [error.trim(), ...new Set(told)].join('\n');
  const [, file, line] = /\(?([^\s(]+\.journey\.ts):(\d+):\d+/.exec(stack ?? '') ?? [];
  if (!file) return text;
  const code = readFileSync(file, 'utf8').split('\n')[Number(line) - 1]?.trim();
  return `${text}\n  ${relative('.', file)}:${line}  ${code}`;
}

function circumstances({ annotations, attachments, stderr }: TestResult): string[] {
  const written = plain(stderr.join('')).trim();
  return [
    ...annotations.map(({ type, description = '' }) => `${type}: ${plain(description)}`),
    ...attachments.flatMap(({ name, path }) => (path ? [`${name}: ${relative('.', path)}`] : [])),
    ...(written ? [`The stand-in wrote:\n${written}`] : []),
  ];
}
