import { z } from 'zod';

import { artPicture } from '../art/pictures';
import { type Call, ok, readBody, readForm, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import type { People, Person } from '../core/people';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { checkWords } from '../gallery/rules';
import { createAvatars } from './avatars';

const MOST_BYTES = 20e6;

const changes = z
  .object({
    name: z.string().trim().min(1).max(50),
    description: z.string().max(600).nullable(),
    followersListVisible: z.boolean(),
    followingListVisible: z.boolean(),
    avatarId: z.string(),
  })
  .partial()
  .refine((body) => Object.keys(body).length === 1);

const handle = z.object({ username: z.string().regex(/^(?=.*[a-z])\w{6,15}$/i) });

type Seed = {
  /** Avatars that are no longer offered, though an open list still has them. */
  withdrawnAvatars?: string[];
  /** Whose handle has been changed once, and stays. */
  renamed?: string[];
};

/** What people change about themselves. Everything that shows them joins the one record. */
export const profileChanges: Feature<Seed> = ({ api, people, uploads, shared }) => {
  const avatars = shared(createAvatars);
  /** Uploaded avatars, by asset, and whose they are. */
  const owners = new Map<string, string>();
  settle(people.named('laozhou'), people, avatars);

  api.patch('/user/profile', async (call) => {
    const person = signedIn(call);
    const { avatarId, ...fields } = await readBody(call, changes);
    if (avatarId !== undefined) {
      if (owners.get(avatarId) !== person.id) throw new Refusal('INVALID_PARAMS');
      person.image = uploads.addressOf(avatarId);
      return ok({ image: person.image });
    }
    checkWords(fields.name, fields.description);
    Object.assign(person, fields);
    return ok(fields);
  });

  const isFree = (username: string, person: Person) =>
    [undefined, person].includes(people.byUsername(username));
  api.post('/username/available', async (call) => {
    const person = signedIn(call);
    const { username } = await readBody(call, handle);
    return ok({ available: isFree(username, person) });
  });
  api.put('/username', async (call) => {
    const person = signedIn(call);
    const { username } = await readBody(call, handle);
    if (people.hasRenamed(person)) {
      throw new Refusal('ALREADY_CHANGED', {
        message: bilingual('Parvelo 号只能修改一次', 'A Parvelo ID can be changed only once'),
      });
    }
    if (!isFree(username, person)) {
      throw new Refusal('USERNAME_TAKEN', {
        message: bilingual('已经有人用了这个 Parvelo 号', 'Somebody has this Parvelo ID already'),
      });
    }
    people.rename(person, username);
    const { displayUsername } = person;
    return ok({ username: person.username, displayUsername, canChange: false });
  });

  api.patch('/user/avatar', async (call) => {
    const person = signedIn(call);
    const { avatarId } = await readBody(call, z.object({ avatarId: z.string() }));
    const avatar = avatars.find(avatarId);
    if (!avatar) throw new Refusal('AVATAR_UNAVAILABLE');
    person.image = avatar.url;
    return ok({ image: avatar.url });
  });

  const readPicture = async (call: Call) => {
    const { file } = await readForm(call, z.object({ file: z.instanceof(File) }));
    if (!file.type.startsWith('image/')) throw new Refusal('INVALID_PARAMS');
    if (file.size > MOST_BYTES) throw new Refusal('PAYLOAD_TOO_LARGE');
    return uploads.keep(file);
  };
  api.post('/gallery/avatar', async (call) => {
    const { id } = signedIn(call);
    const assetId = (await readPicture(call)).split('/').at(-1)!;
    owners.set(assetId, id);
    return ok({ assetId });
  });
  api.post('/gallery/banner', async (call) => {
    const person = signedIn(call);
    const url = await readPicture(call);
    person.banner = url;
    return ok({ url, publishedUrl: url });
  });

  return {
    seed({ withdrawnAvatars = [], renamed = [] }) {
      withdrawnAvatars.forEach(avatars.withdraw);
      for (const username of renamed) spendRename(people, people.named(username));
    },
  };
};

function spendRename(people: People, person: Person): void {
  const { displayUsername } = person;
  people.rename(person, `${person.username}_old`);
  people.rename(person, displayUsername);
}

/** As long as a description can be. */
const STORY = bilingual(
  '在弄堂口刻了三十年图章，退休后开始把老招牌、船票和糖纸上的字画下来。'.repeat(18).slice(0, 600),
  'Thirty years of cutting seals. Now I draw the letters of old signs. '.repeat(9).slice(0, 600),
);

/** An old hand, who has filled in all there is and used up all that can be done once. */
function settle(person: Person, people: People, avatars: ReturnType<typeof createAvatars>): void {
  spendRename(people, person);
  person.description = STORY;
  person.image = avatars.offered()[2]?.avatars[3]?.url ?? null;
  person.banner = artPicture({ style: 'midcentury', seed: person.username }, 0.5).url;
}
