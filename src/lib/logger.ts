import { appendToLogFile } from '@/platform/log-file';

const LEVELS = { debug: 0, info: 1, warn: 2, error: 3 } as const;
type Level = keyof typeof LEVELS;

const LOWEST_WRITTEN: Level = 'warn';
const NAMESPACE_WIDTH = 15;
const CONSOLE_COLOURS: Record<Level, string> = {
  debug: '\u001b[90m',
  info: '\u001b[94m',
  warn: '\u001b[93m',
  error: '\u001b[91m',
};

export type Logger = Record<Level, (message: string, details?: unknown) => void>;

let waiting: { fileName: string; line: string }[] = [];

function write(namespace: string, level: Level, message: string, details: unknown): void {
  if (LEVELS[level] < LEVELS[LOWEST_WRITTEN]) return;
  const now = new Date().toISOString();
  const head = `${now} ${level.toUpperCase().padEnd(5)} ${namespace.padEnd(NAMESPACE_WIDTH)}`;
  const line = `${head} ${message}${details === undefined ? '' : ` ${describe(details)}`}`;
  if (waiting.length === 0) setTimeout(flush, 0);
  waiting.push({ fileName: `logs_${now.slice(0, 10)}`, line });
  // The console shows errors as errors; anything less would hide them behind its filters.
  const print = level === 'error' ? console.error : console.warn;
  print(`${CONSOLE_COLOURS[level]}${line}\u001b[0m`);
}

/** Callers never wait for the disk: entries of one moment are written together after it. */
function flush(): void {
  const entries = waiting;
  waiting = [];
  const texts = new Map<string, string>();
  for (const { fileName, line } of entries) {
    texts.set(fileName, `${texts.get(fileName) ?? ''}${line}\n`);
  }
  for (const [fileName, text] of texts) {
    try {
      appendToLogFile(fileName, text);
    } catch {
      // A full disk must not break the app, and there is nowhere left to report it.
    }
  }
}

function describe(details: unknown): string {
  try {
    return JSON.stringify(details, (_key, value) =>
      value instanceof Error
        ? { ...value, name: value.name, message: value.message, stack: value.stack }
        : value,
    );
  } catch {
    return String(details);
  }
}

function createLogger(namespace: string): Logger {
  return {
    debug: (message, details) => write(namespace, 'debug', message, details),
    info: (message, details) => write(namespace, 'info', message, details),
    warn: (message, details) => write(namespace, 'warn', message, details),
    error: (message, details) => write(namespace, 'error', message, details),
  };
}

/** @later */
export const rootLogger = createLogger('');

const loggers = new Map<string, Logger>();

/** The logger of a namespace, which is an upper-case tag such as "NETWORK". */
export function getLogger(namespace: string): Logger {
  let logger = loggers.get(namespace);
  if (!logger) {
    logger = createLogger(namespace);
    loggers.set(namespace, logger);
  }
  return logger;
}
