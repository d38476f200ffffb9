import type { MiddlewareHandler } from 'hono';

import type { Env } from './answers';

export type LoggedCall = {
  /** When it arrived, by a clock that no test moves. */
  at: number;
  method: string;
  /** As it arrived, still encoded and with its query. */
  path: string;
  /** Who called: the handle, or null for a guest. */
  username: string | null;
  idempotencyKey: string | null;
  headers: Record<string, string>;
  /** The parsed JSON, the fields of a form, or the text as it came. */
  body: unknown;
  /** Uploaded files; `bytes` is in base 64. */
  files: { field: string; name: string; type: string; bytes: string }[];
  /** Absent while the call still runs. */
  status?: number;
  /** The app closed the connection before there was an answer. */
  abandoned: boolean;
};

export function createRequestLog() {
  const calls: LoggedCall[] = [];

  const middleware: MiddlewareHandler<Env> = async (call, next) => {
    const { raw } = call.req;
    const entry: LoggedCall = {
      at: performance.timeOrigin + performance.now(),
      method: raw.method,
      path: raw.url.slice(new URL(raw.url).origin.length),
      username: call.var.viewer?.username ?? null,
      idempotencyKey: raw.headers.get('Idempotency-Key'),
      headers: Object.fromEntries(raw.headers),
      abandoned: false,
      ...(await readContent(raw)),
    };
    calls.push(entry);
    const { outgoing } = call.env;
    outgoing.on('close', () => {
      entry.abandoned = entry.status === undefined;
    });
    await next();
    entry.status = call.res.status;
  };

  return { calls, middleware };
}

async function readContent(request: Request): Promise<Pick<LoggedCall, 'body' | 'files'>> {
  if (!request.body) return { body: null, files: [] };
  // The route still has to read the original.
  const copy = request.clone();
  if (!copy.headers.get('Content-Type')?.startsWith('multipart/')) {
    const text = await copy.text();
    return { body: parseIfJson(text), files: [] };
  }
  const body: Record<string, string> = {};
  const files: LoggedCall['files'] = [];
  for (const [field, value] of await readForm(copy)) {
    if (typeof value === 'string') body[field] = value;
    else {
      const bytes = Buffer.from(await value.arrayBuffer()).toString('base64');
      files.push({ field, name: value.name, type: value.type, bytes });
    }
  }
  return { body, files };
}

function parseIfJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

async function readForm(request: Request): Promise<Iterable<[string, string | File]>> {
  try {
    return (await request.formData()) as unknown as Iterable<[string, string | File]>;
  } catch {
    return [];
  }
}
