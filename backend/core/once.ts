import type { Call } from './answers';

export type Once = (call: Call, act: () => Promise<Response> | Response) => Promise<Response>;

/**
 * For the few writes whose Idempotency-Key the server knows: orders, payments and cut-outs. A route
 * calls it after its own checks: a repeated key of the same person gets the first success again,
 * whatever the body, and waits while that call still runs. A refusal is not remembered, so the repeat
 * then acts itself.
 */
export function createOnce(): Once {
  const successes = new Map<string, Promise<Response | null>>();

  return async (call, act) => {
    const key = call.req.header('Idempotency-Key');
    if (!key) return act();
    const name = [call.var.viewer?.id, call.req.method, call.req.path, key].join(' ');

    for (let first = successes.get(name); first; first = successes.get(name)) {
      const answer = await first;
      if (answer) return answer.clone();
    }

    let remember!: (answer: Response | null) => void;
    successes.set(name, new Promise((resolve) => (remember = resolve)));
    let success: Response | null = null;
    try {
      const answer = await act();
      if (answer.ok) success = answer.clone();
      return answer;
    } finally {
      if (!success) successes.delete(name);
      remember(success);
    }
  };
}
