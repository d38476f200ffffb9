import { z } from 'zod';

import { ApiError, parseApiError } from '@/lib/api-errors';
import { mayHaveActed } from '@/lib/idempotent-request';
import { getLogger } from '@/lib/logger';

const logger = getLogger('NETWORK');

/** The code of a failure of ours: the server answered something that nobody can use. */
export const INVALID_RESPONSE = 'INVALID_RESPONSE';

/**
 * Gives the `data` of an answer of the API client, in the form that the schema describes. Whatever
 * the server refuses is an `ApiError`, also when it says so in a successful answer.
 */
export async function readData<Schema extends z.ZodType>(
  schema: Schema,
  call: Promise<unknown>,
): Promise<z.output<Schema>> {
  const body = (await call) as { success?: unknown; data?: unknown } | null;
  // The query cache takes an absent value for a failure.
  if (body?.success === true) return checkData(schema, body.data ?? null);
  const refusal = new ApiError(200, JSON.stringify(body));
  const { code, message } = parseApiError(refusal);
  throw code || message ? refusal : asInvalidResponse(new Error());
}

/** For a change of which only the success matters: it fails unless the server says that it worked. */
export async function done(call: Promise<unknown>): Promise<void> {
  await readData(z.unknown(), call);
}

/** The lenient form of `done`: whatever the server answers, only an outspoken refusal fails. */
export async function unlessRefused(call: Promise<unknown>): Promise<void> {
  const body = (await call) as { success?: unknown } | null;
  if (body?.success === false) throw new ApiError(200, JSON.stringify(body));
}

/** After a lost answer, `isDone` looks whether the server has acted all the same. */
export async function makeSure(
  call: Promise<unknown>,
  isDone: () => Promise<boolean>,
): Promise<void> {
  try {
    await call;
  } catch (error) {
    if (!mayHaveActed(error) || !(await isDone().catch(() => false))) throw error;
  }
}

/** Checks what has no envelope around it, or no longer has one. */
export function checkData<Schema extends z.ZodType>(
  schema: Schema,
  data: unknown,
): z.output<Schema> {
  const result = schema.safeParse(data);
  if (result.success) return result.data;
  logger.warn('Unusable answer', { issues: result.error.issues });
  throw asInvalidResponse(result.error);
}

/** Without a message, because the validator's is not for people. */
const asInvalidResponse = (error: Error) =>
  Object.assign(error, { code: INVALID_RESPONSE, message: '' });
