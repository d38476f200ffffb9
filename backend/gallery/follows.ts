import { seededRandom } from '../art/random';
import type { Toolkit } from '../core/feature';
import { createCommunity } from './members';

/** Who follows whom: the ids of those that a person follows, the latest last. */
export function createFollows(toolkit: Toolkit) {
  const { members, crowd } = toolkit.shared(createCommunity);
  const random = seededRandom('follows');
  const following = new Map<string, Set<string>>();
  const of = (id: string) => following.get(id) ?? following.set(id, new Set()).get(id)!;
  for (const person of [...members, ...crowd]) {
    // The first members are the best known.
    const count = crowd.includes(person) ? random.whole(1, 9) : random.whole(4, 22);
    for (let index = 0; index < count; index += 1) {
      const target = members[Math.floor(random.next() ** 1.6 * members.length)]!;
      if (target !== person) of(person.id).add(target.id);
    }
  }
  const followers = (id: string) =>
    [...following].filter(([, targets]) => targets.has(id)).map(([follower]) => follower);
  return { following: (id: string) => [...of(id)].reverse(), followers, of };
}
