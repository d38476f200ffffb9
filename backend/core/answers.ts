import type { HttpBindings } from '@hono/node-server';
import type { Context } from 'hono';
import { z } from 'zod';

import type { Person } from './people';
import { Refusal } from './refusal';

/** What the routes of a feature may ask a call for, beside Hono's own. */
export type Env = { Bindings: HttpBindings; Variables: { viewer: Person | null } };
export type Call = Context<Env>;

/**
 * Records name this host by this address. Each answer puts the one in its place by which the
 * caller reached us: an emulator uses another than a browser, and every test run has its own port.
 */
export const HERE = 'http://here.invalid';

/** A success always has a body. `beside` are the fields that a few answers have next to `data`. */
export function ok(data: unknown = null, beside: Record<string, unknown> = {}): Response {
  return Response.json({ success: true, data, ...beside });
}

export function signedIn(call: Call): Person {
  if (!call.var.viewer) throw new Refusal('UNAUTHORIZED');
  return call.var.viewer;
}

export async function readBody<Schema extends z.ZodType>(
  call: Call,
  schema: Schema,
): Promise<z.infer<Schema>> {
  const text = await call.req.text();
  try {
    return check(call, schema, JSON.parse(text));
  } catch (error) {
    throw error instanceof SyntaxError ? new Refusal('INVALID_INPUT') : error;
  }
}

/** Fields and files of an upload, by their names. */
export async function readForm<Schema extends z.ZodType>(
  call: Call,
  schema: Schema,
): Promise<z.infer<Schema>> {
  const form = await call.req.parseBody().catch(() => null);
  return check(call, schema, form);
}

export function readQuery<Schema extends z.ZodType>(call: Call, schema: Schema): z.infer<Schema> {
  return check(call, schema, call.req.query());
}

function check<Schema extends z.ZodType>(
  call: Call,
  schema: Schema,
  value: unknown,
): z.infer<Schema> {
  const result = schema.safeParse(value);
  if (result.success) return result.data;
  // The answer itself is for the people who use the app.
  console.error(`Refused ${call.req.method} ${call.req.path}\n${z.prettifyError(result.error)}`);
  throw new Refusal('INVALID_INPUT');
}
