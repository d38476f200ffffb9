/*
 * Checks which buttons `alertButtons` offers and in which order, joining their labels into one
 * string to compare.
 */
import { alertButtons } from './alert-dialog';

const cancelA = { label: 'A', style: 'cancel' } as const;
const plainB = { label: 'B' };
const cancelC = { label: 'C', style: 'cancel' } as const;
const deleteD = { label: 'D', style: 'destructive' } as const;

// In the first case B, A, C, D becomes `ABD`: A moves to the front, and C, the second cancel, is
// dropped.
test.each([
  [
    'the first way to cancel comes first, the others never',
    true,
    [plainB, cancelA, cancelC, deleteD],
    'ABD',
  ],
  ['an alert that must be answered offers no way to cancel', false, [cancelA, plainB], 'B'],
  ['unless nothing else could end it', false, [cancelA, cancelC], 'A'],
])('%s', (_case, cancelable, actions, labels) => {
  const buttons = alertButtons({ title: '', actions, cancelable });
  expect(buttons.map(({ label }) => label).join('')).toBe(labels);
});
