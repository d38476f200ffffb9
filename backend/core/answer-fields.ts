import { matchedRoutes } from 'hono/route';

import type { Call } from './answers';

type Json = Record<string, unknown>;

/** The fields of a record by their names, each with those of the record or the records in it. */
export type Fields = Map<string, { mark: string; fields: Inner }>;

/** Null promises all that is there. Where a list mixes kinds of records, a function tells the kind. */
type Inner = Fields | ((record: Json) => Fields) | null;

/**
 * A name may end with "?" for what the server leaves out as it likes, and with "*" for what only
 * some records have, but those for certain.
 */
export function record(names: string, parts: Record<string, Inner> = {}): Fields {
  const plain = names.split(/\s+/).filter(Boolean);
  const all = [...plain.map((name) => [name, null] as const), ...Object.entries(parts)];
  return new Map(
    all.map(([name, fields]) => {
      const [, bare = '', mark = ''] = /^(\w+)([?*]?)$/.exec(name) ?? [];
      return [bare, { mark, fields }];
    }),
  );
}

export type Contract = Record<string, Fields | null>;

/**
 * The JSON of an answer with only what the contract promises for its route. The leanest one goes
 * without all that the server may leave out.
 */
export async function readPromised(
  contract: Contract,
  call: Call,
  isLean: boolean,
): Promise<string> {
  const text = await call.res.text();
  const { method, path } = matchedRoutes(call).find((route) => route.method !== 'ALL') ?? {};
  const route = `${method} ${path?.replace('/api', '')}`;
  const promised = contract[route];
  if (!promised || !call.res.ok) return text;

  function keep(value: unknown, fields: Inner): unknown {
    if (!fields || typeof value !== 'object' || value === null) return value;
    if (Array.isArray(value)) return value.map((each) => keep(each, fields));
    const known = value as Json;
    const kept: Json = {};
    const promises = typeof fields === 'function' ? fields(known) : fields;
    for (const [name, { mark, fields: inner }] of promises) {
      if (mark === '?' && isLean) continue;
      if (name in known) kept[name] = keep(known[name], inner);
      else if (!mark) throw new Error(`"${name}" is missing in the answer to ${route}`);
    }
    return kept;
  }

  const body = JSON.parse(text);
  // A few answers have no envelope.
  if (!('success' in body)) return JSON.stringify(keep(body, promised));
  return body.success ? JSON.stringify({ ...body, data: keep(body.data, promised) }) : text;
}
