import type { Hono } from 'hono';
import { z } from 'zod';

import { type Call, type Env, ok, readQuery } from '../core/answers';
import { pageByNumber } from '../core/paging';
import { Refusal } from '../core/refusal';

const filterSchema = z.object({ status: z.string().optional() });

/** A list that can be asked for one status, and each of its records by its id. */
export function serveRecords(
  api: Hono<Env>,
  path: string,
  mine: (call: Call) => Record<string, unknown>[],
): void {
  api.get(path, (call) => {
    const { status } = readQuery(call, filterSchema);
    const wanted = mine(call).filter((one) => !status || one.status === status);
    return ok(pageByNumber(call, wanted));
  });
  api.get(`${path}/:id`, (call) => {
    const found = mine(call).find(({ id }) => id === call.req.param('id'));
    if (!found) throw new Refusal('NOT_FOUND');
    return ok(found);
  });
}
