import { useRef, useState } from 'react';

import { useWrite } from '@/data/write';

import { generateMemeTexts, type GenerationRequest } from '../api';
import type { MemeCandidate, MemeGenerateResult } from '../schema';

type Wish = Pick<GenerationRequest, 'inputs' | 'random'>;

const EXCLUDE_CAP = 30;

/** Texts that come back move to the end, and the oldest go first. */
export function accumulateExclude(
  previous: string[],
  added: string[],
  cap = EXCLUDE_CAP,
): string[] {
  const others = previous.filter((text) => !added.includes(text));
  return [...others, ...added].slice(-cap);
}

/** Texts that the server writes for a series. Failures are for the caller to tell. */
export function useCandidates(seriesKey: string, supportsExclude: boolean) {
  const [candidates, setCandidates] = useState<MemeCandidate[]>([]);
  const shown = useRef<string[]>([]);
  const lastWish = useRef<Wish | null>(null);
  const { mutateAsync, isPending } = useWrite({
    repeatable: false,
    send: (request: GenerationRequest) => generateMemeTexts(seriesKey, request),
  });

  async function send(wish: Wish): Promise<MemeGenerateResult> {
    lastWish.current = wish;
    const mayExclude = supportsExclude && shown.current.length > 0;
    const answer = await mutateAsync(mayExclude ? { ...wish, exclude: shown.current } : wish);
    shown.current = accumulateExclude(
      shown.current,
      answer.candidates.map(({ display }) => display),
    );
    setCandidates(answer.candidates);
    return answer;
  }

  return {
    candidates,
    isPending,
    generate(inputs: Wish['inputs'], random: boolean) {
      shown.current = [];
      return send({ inputs, random });
    },
    /** The last wish again, without what it has brought so far. */
    refresh: async () => (lastWish.current ? send(lastWish.current) : null),
  };
}
