import { ApiError, NoAnswerError } from '@/lib/api-errors';
import { pause } from '@/lib/pause';
import { queryClient } from '@/lib/query-client';

import { seededRandom } from '../../backend/art/random';
import { makeOnce } from './make-once';

type Palette = { id: string };
type Send = (act: () => void) => Promise<void>;
type Read = (state: () => Palette[]) => Promise<Palette[]>;

const fail = (error: Error) => {
  throw error;
};
const refuse = (status: number) => fail(new ApiError(status, ''));
const breakOff = () => fail(new TypeError('Network request failed'));

const SENDS: Record<string, Send> = {
  'is made': async (act) => act(),
  'is made slowly': (act) => pause(3000).then(act),
  'is refused': async () => refuse(409),
  'is put off': async () => refuse(429),
  'fails before it is made': async () => refuse(500),
  'fails after it was made': async (act) => {
    act();
    refuse(500);
  },
  'is made after a proxy has given up': async (act) => {
    setTimeout(act, 10_000);
    refuse(504);
  },
  'never arrives': async () => breakOff(),
  'loses its answer': async (act) => {
    act();
    breakOff();
  },
  'is made after the app has given up': async (act) => {
    await pause(20_000);
    setTimeout(act, 10_000);
    fail(new NoAnswerError());
  },
};
const READS: Record<string, Read> = {
  'reads it': async (state) => state(),
  'cannot read it': async () => breakOff(),
  'reads it slowly': async (state) => {
    const palettes = state();
    await pause(4000);
    return palettes;
  },
  'reads it late': (state) => pause(4000).then(state),
  'reads it much later': (state) => pause(15_000).then(state),
};

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** Somebody wants the same three times, and presses each time until it works. Tells what happened. */
async function wantThree(seed: number): Promise<string[]> {
  const random = seededRandom(`series ${seed}`);
  const story: string[] = [];
  const choose = <Fate>(fates: Record<string, Fate>): Fate => {
    const [name, fate] = random.pick(Object.entries(fates));
    story.push(name);
    return fate;
  };

  let palettes: Palette[] = [];
  const act = () => void (palettes = [...palettes, { id: String(palettes.length) }]);
  const queryKey = ['palettes', seed];
  queryClient.setQueryDefaults(queryKey, { gcTime: Infinity });
  const press = async () => {
    const end = makeOnce({
      subject: `palette ${seed}`,
      content: 'sea',
      send: () => choose(SENDS)(act),
      place: { queryKey, queryFn: () => choose(READS)(() => palettes) },
      alike: (all: Palette[]) => all,
    }).then(
      () => true,
      () => false,
    );
    await jest.advanceTimersByTimeAsync(60_000);
    return end;
  };

  for (const wanted of [1, 2, 3]) {
    // A form has read them, just now or some time ago.
    queryClient.setQueryData(queryKey, palettes);
    await jest.advanceTimersByTimeAsync(random.pick([0, 90_000]));
    let hasWorked = false;
    while (!hasWorked) hasWorked = await press();
    story.push(`said to be made, with ${palettes.length} of ${wanted} there`);
    if (palettes.length !== wanted) return story;
  }
  return [];
}

test('whatever becomes of the calls, each wish is fulfilled once', async () => {
  for (let seed = 0; seed < 300; seed += 1)
    expect([seed, await wantThree(seed)]).toEqual([seed, []]);
});
