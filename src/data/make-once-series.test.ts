import { ApiError, NoAnswerError } from '@/lib/api-errors';
import { ONE_DAY_MS } from '@/lib/idempotent-request';
import { pause } from '@/lib/pause';
import { emptyQueryCache, queryClient } from '@/lib/query-client';
import { cacheStorage } from '@/lib/storage';

import { seededRandom } from '../../backend/art/random';
import { authClient } from './auth-client';
import { makeOnce } from './make-once';

type Palette = { id: string; colour: string };
type Send = (act: () => Palette) => Promise<Palette>;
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
    return refuse(500);
  },
  'is not let through': async () => refuse(503),
  'never arrives': async () => breakOff(),
  'loses its answer': async (act) => {
    act();
    return breakOff();
  },
};
const LATE_SENDS: Record<string, Send> = {
  'is made after the connection broke at once': async (act) => {
    setTimeout(act, 8000);
    return breakOff();
  },
  'is made after a proxy has given up at once': async (act) => {
    setTimeout(act, 3000);
    return refuse(502);
  },
  'is made after a proxy has given up': async (act) => {
    await pause(8000);
    setTimeout(act, 60_000);
    return refuse(504);
  },
  'is made after the connection broke': async (act) => {
    await pause(12_000);
    setTimeout(act, 30_000);
    return breakOff();
  },
  'is made after the app has given up': async (act) => {
    await pause(20_000);
    setTimeout(act, 100_000);
    return fail(new NoAnswerError());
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

const session = authClient.$store.atoms.session as unknown as {
  value: object;
  set: (value: object) => void;
};

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
});
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** Lets only so much time pass as the calls take. */
async function endOf(calls: Promise<unknown>[]): Promise<void> {
  let isOver = false;
  void Promise.all(calls).then(() => (isOver = true));
  while (!isOver) await jest.advanceTimersByTimeAsync(100);
}

/**
 * Two people share a phone. Each wants three palettes, and presses for each of them until it works.
 * Tells what happened, unless everybody has what they wanted and no more.
 */
async function wantSix(seed: number): Promise<string[]> {
  const random = seededRandom(`series ${seed}`);
  const story: string[] = [];
  const choose = <Fate>(fates: Record<string, Fate>): Fate => {
    const [name, fate] = random.pick(Object.entries(fates));
    story.push(name);
    return fate;
  };
  // Not every list tells what its things are made of.
  const showsColour = random.chance(0.7);
  const isMoney = !showsColour || random.chance(0.5);

  const server: Record<string, Palette[]> = { xi: [], yao: [] };
  let viewer = '';
  const changeAccount = () => {
    viewer = viewer === 'xi' ? 'yao' : 'xi';
    story.push(`${viewer} signs in`);
    const data = { session: {}, user: { id: viewer } };
    session.set({ ...session.value, data, error: null, isPending: false });
    emptyQueryCache();
  };
  const queryKey = ['palettes', seed];
  queryClient.setQueryDefaults(queryKey, { gcTime: Infinity });

  const wishes = ['xi', 'xi', 'xi', 'yao', 'yao', 'yao'].map((owner) => ({
    owner,
    colour: random.pick(['sea', 'moss']),
    isFulfilled: false,
  }));
  const press = async (wish: (typeof wishes)[number], sends: Record<string, Send>) => {
    const { owner, colour } = wish;
    const act = () => {
      const palette = { id: `${server[owner]!.length}`, colour };
      server[owner] = [palette, ...server[owner]!];
      return palette;
    };
    try {
      await makeOnce({
        subject: ['palette', seed, showsColour && colour],
        content: colour,
        maxAgeMs: ONE_DAY_MS,
        isMoney,
        send: () => choose(sends)(act),
        place: { queryKey, queryFn: () => choose(READS)(() => server[viewer]!) },
        alike: (all: Palette[]) => all.filter((one) => !showsColour || one.colour === colour),
      });
      wish.isFulfilled = true;
      story.push(`${owner} hears that ${colour} is made`);
    } catch {
      story.push(`${owner} hears that ${colour} has failed`);
    }
  };

  const { set } = cacheStorage;
  let isFull = false;
  const write = jest.spyOn(cacheStorage, 'set').mockImplementation((...entry) => {
    if (isFull) fail(new Error('No space left'));
    set(...entry);
  });

  changeAccount();
  while (wishes.some(({ isFulfilled }) => !isFulfilled)) {
    const open = wishes.filter(({ owner, isFulfilled }) => owner === viewer && !isFulfilled);
    const [first, second] = random.shuffled(open);
    if (!first) {
      changeAccount();
      continue;
    }
    if (!isMoney) {
      // A form has read them, just now or some time ago.
      queryClient.setQueryData(queryKey, server[viewer]);
      await jest.advanceTimersByTimeAsync(random.pick([0, 90_000]));
    }
    if (random.chance(0.1)) jest.setSystemTime(Date.now() - random.pick([60_000, 7_200_000]));
    isFull = random.chance(0.2);
    const isTwice = isMoney && second !== undefined && random.chance(0.3);
    // Of two equal ones at the same time, nobody can tell which of them comes late.
    const isClear = !isTwice || first.colour !== second.colour;
    const sends = isClear ? { ...SENDS, ...LATE_SENDS } : SENDS;
    const ends = (isTwice ? [first, second] : [first]).map((wish) => press(wish, sends));
    if (random.chance(0.1)) setTimeout(changeAccount, random.whole(0, 30_000));
    // Where it is not about money, it may be sent again before the server gets round to it.
    await jest.advanceTimersByTimeAsync(isMoney ? random.pick([2000, 90_000, 150_000]) : 150_000);
    await endOf(ends);
  }

  // Whatever is still under way must not reach the next series.
  await jest.advanceTimersByTimeAsync(150_000);
  write.mockRestore();

  const coloursOf = (palettes: { colour: string }[]) =>
    palettes.map(({ colour }) => showsColour && colour).sort();
  const isRight = Object.entries(server).every(([person, palettes]) => {
    const wanted = wishes.filter(({ owner }) => owner === person);
    return coloursOf(palettes).join() === coloursOf(wanted).join();
  });
  return isRight ? [] : [...story, JSON.stringify(server)];
}

test('whatever becomes of the calls, each wish is fulfilled once', async () => {
  for (let seed = 0; seed < 300; seed += 1) expect([seed, await wantSix(seed)]).toEqual([seed, []]);
});
