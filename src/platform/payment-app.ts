import { visitOutsideApp } from './outside-app';

/** What the payment app tells ours. Whether money has moved, only the server knows. */
type Outcome = 'paid' | 'cancelled' | 'failed' | 'silent';
type Answer = { outcome: Outcome; pays?: boolean };

const ANSWERS: Record<string, Answer> = {
  Pay: { outcome: 'paid', pays: true },
  'Pay and leave': { outcome: 'silent', pays: true },
  'Payment fails': { outcome: 'failed' },
  Cancel: { outcome: 'cancelled' },
  'Back to Parvelo': { outcome: 'silent' },
};

/**
 * Plays the apps that take the money. The stand-in backend keeps their books: it says what a pay
 * order costs, and hears there that somebody has paid. Only files that end in .web.ts import this.
 */
export async function visitPaymentApp(app: string, payOrderId: string): Promise<Outcome> {
  const address = `/payment-app/${encodeURIComponent(payOrderId)}`;
  const bill = await fetch(address)
    .then((answer) => (answer.ok ? answer.json() : null))
    .catch(() => null);
  const isOpen = bill?.state === 'open';
  let isRefused = false;
  const { outcome } = await visitOutsideApp<Answer>({
    app,
    text: isOpen ? `Pay order\n¥${bill.amount}` : 'This can no longer be paid.',
    answers: isOpen ? ANSWERS : { 'Back to Parvelo': { outcome: 'silent' } },
    onAnswer: async ({ pays }) => {
      if (pays) isRefused = !(await fetch(address, { method: 'POST' })).ok;
    },
  });
  return isRefused ? 'failed' : outcome;
}
