import { type PagerEvent, movePager, restingOn } from './pager-motion';

const asked = (index: number): PagerEvent => ({ type: 'asked', index });
const selected = (index: number): PagerEvent => ({ type: 'selected', index });
const state = (type: 'dragging' | 'settling' | 'idle'): PagerEvent => ({ type });
const swipeTo = (index: number) => [state('dragging'), state('settling'), selected(index)];

test.each<[string, PagerEvent[], intent: number, settled: number]>([
  ['a pressed tab counts at once, the view follows', [asked(3), state('settling')], 3, 0],
  ['the view names its page before it gets there', [...swipeTo(1)], 1, 0],
  ['a swipe that ends settles', [...swipeTo(1), state('idle')], 1, 1],
  [
    'the end of a swipe does not undo a tab pressed meanwhile',
    [...swipeTo(1), asked(3), selected(1), state('idle')],
    3,
    0,
  ],
  [
    'of two tabs pressed in a row the second holds',
    [asked(3), asked(1), selected(3), selected(1), state('idle')],
    1,
    1,
  ],
  [
    'a finger that catches the moving view wins',
    [asked(3), selected(3), state('dragging'), state('settling'), selected(2), state('idle')],
    2,
    2,
  ],
  [
    'a page turned by a screen reader counts',
    [state('settling'), selected(1), state('idle')],
    1,
    1,
  ],
  [
    'the tab of the page that is already there leaves nothing to wait for',
    [asked(0), state('settling'), selected(1), state('idle')],
    1,
    1,
  ],
])('%s', (_case, events, intentIndex, settledIndex) => {
  const motion = events.reduce(movePager, restingOn(0));
  expect(motion).toMatchObject({ intentIndex, settledIndex });
});
