import { STYLE_NAMES } from '../art/artwork';
import { artPicture, portraitPicture } from '../art/pictures';
import { seededRandom } from '../art/random';
import type { Toolkit } from '../core/feature';
import type { Person } from '../core/people';
import { bilingual } from '../core/wording';
import { BEINGS, MEMBERS, MOODS } from './texts';

/** Faces, pets and pictures, as people choose them. */
function profilePicture(handle: string): string | null {
  const random = seededRandom(`profile-${handle}`);
  const kind = random.next();
  if (kind < 0.55) return portraitPicture(handle);
  if (kind < 0.8) return artPicture({ style: 'mascot', seed: handle }, 1).url;
  return kind < 0.96 ? artPicture({ style: random.pick(STYLE_NAMES), seed: handle }, 1).url : null;
}

/** The people of the community: those who publish, and a crowd that looks on. */
export function createCommunity({ people }: Toolkit): { members: Person[]; crowd: Person[] } {
  // Whoever can sign in belongs to it, too.
  const known = people.all().filter(({ newcomer }) => !newcomer);
  for (const person of known) person.image ??= profilePicture(person.username);
  const add = (username: string, name: string, description?: string) =>
    people.add({
      id: `person-${username}`,
      username,
      name,
      description,
      image: profilePicture(username),
      banner: description ? artPicture({ style: 'midcentury', seed: username }, 0.5).url : null,
      password: null,
      followersListVisible: username !== 'shanyue',
      followingListVisible: username !== 'kenji',
    });
  const members = MEMBERS.map((line) => {
    const [username = '', name = '', about = ''] = line.split('|');
    const [description = '', inEnglish] = about.split(' = ');
    return add(username, name, inEnglish ? bilingual(description, inEnglish) : description);
  });
  const crowd = MOODS.flatMap((mood, row) =>
    BEINGS.map((being, column) => add(`pv${4180 + row * 377 + column * 19}`, `${mood}${being}`)),
  );
  return { members: [...known, ...members], crowd };
}
