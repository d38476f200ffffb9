/*
 * Holds `cn` to its rules for joining classes and for dropping the earlier of two that conflict.
 * Some rows record limits on which components rely: our own radii and opacities are both kept, and
 * an important class does not displace a plain one.
 */
import { cn } from './class-names';

test.each<[string, Parameters<typeof cn>, string]>([
  ['what counts as nothing is left out', ['px-3', false, null, undefined, 'py-1', ''], 'px-3 py-1'],
  ['lists and conditions', [['a', [0, 'b']], { c: true, d: 0 }], 'a b c'],
  [
    'colour and size of a text',
    ['text-foreground', 'text-base-meta'],
    'text-foreground text-base-meta',
  ],
  ['two sizes', ['text-sm', 'text-base-meta'], 'text-base-meta'],
  ['two important colours', ['text-on-action-neutral!', 'text-foreground!'], 'text-foreground!'],
  [
    'an important colour and a plain one',
    ['text-on-action-neutral!', 'text-foreground'],
    'text-on-action-neutral! text-foreground',
  ],
  ['the same under another width', ['h-10!', 'sm:h-9!', 'h-12!'], 'sm:h-9! h-12!'],
  ['our own radii', ['rounded-control!', 'rounded-full!'], 'rounded-control! rounded-full!'],
  ['our own opacities', ['opacity-disabled', 'opacity-70'], 'opacity-disabled opacity-70'],
  [
    'colours with an opacity',
    ['accent-tertiary-foreground', 'accent-foreground/25'],
    'accent-foreground/25',
  ],
])('%s', (_case, classes, expected) => {
  // Compares the whole string, so order counts: `h-10!` yields to the later `h-12!`, while
  // `sm:h-9!` keeps its place before it.
  expect(cn(...classes)).toBe(expected);
});
