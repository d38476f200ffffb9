import { randomUUID } from 'node:crypto';

import { firstName } from './first-names';
import { hashPassword } from './password';
import { Refusal } from './refusal';
import { languageFor } from './wording';

/** One row of the sign-in library's own table, which is the only store of people. */
export type Person = {
  id: string;
  name: string;
  /** In lower case; `displayUsername` keeps the case that the person chose. */
  username: string;
  displayUsername: string;
  image: string | null;
  email: string;
  emailVerified: boolean;
  phoneNumber: string | null;
  phoneNumberVerified: boolean;
  createdAt: Date;
  updatedAt: Date;
  description: string | null;
  banner: string | null;
  followersListVisible: boolean;
  followingListVisible: boolean;
  /** Everybody else saw the guides, made a product and closed the pop-ups long ago. */
  newcomer: boolean;
};

export type NewPerson = Partial<Person> & {
  username: string;
  /** Null for somebody who has none. */
  password?: string | null;
  wechatId?: string;
};

type Account = {
  id: string;
  providerId: string;
  accountId: string;
  userId: string;
  password?: string;
};
export type Tables = {
  user: Person[];
  account: Account[];
  session: object[];
  verification: object[];
};

export type People = ReturnType<typeof createPeople>;

/** What people who were not given another password sign in with. */
export const USUAL_PASSWORD = 'ink2wear';

/** Records hold a person's id; name, handle and picture are joined when answering. */
export function createPeople(tables: Tables) {
  // The library replaces a whole table now and then, so nothing may hold on to one.
  const byId = (id: string) => tables.user.find((person) => person.id === id);
  const formerHandles = new Map<string, string>();
  let namesGiven = 0;
  /** Old handles go on leading to their person: they stand in links that others have kept. */
  const byUsername = (username: string) => {
    const handle = username.toLowerCase();
    return (
      tables.user.find((person) => person.username === handle) ??
      byId(formerHandles.get(handle) ?? '')
    );
  };

  return {
    /** What holds for whoever signs up from now on. */
    signUps: { areNewcomers: true },
    all: () => tables.user,
    byId,
    byUsername,
    byWechat(wechatId: string): Person | undefined {
      const account = tables.account.find(
        ({ providerId, accountId }) => providerId === 'wechat' && accountId === wechatId,
      );
      return account && byId(account.userId);
    },

    /** The others only fill the app with life. */
    canSignIn: (id: string): boolean =>
      Boolean(byId(id)?.phoneNumber) || tables.account.some(({ userId }) => userId === id),

    /** The person of a handle that came with a call. */
    named(username: string): Person {
      const person = byUsername(username);
      if (!person) throw new Refusal('NOT_FOUND');
      return person;
    },

    /** Nobody else can have the old one. The caller has seen to it that the new one is free. */
    rename(person: Person, username: string): void {
      formerHandles.set(person.username, person.id);
      formerHandles.delete(username.toLowerCase());
      Object.assign(person, { username: username.toLowerCase(), displayUsername: username });
    },
    hasRenamed: ({ id }: Person): boolean => [...formerHandles.values()].includes(id),

    /** For somebody who signs up, until they choose their own. */
    newName: (headers?: Headers): string =>
      firstName(namesGiven++, languageFor(headers?.get('Accept-Language'))),

    /** What answers show of an author. */
    card(id: string) {
      const { name, username, image } = byId(id) ?? { name: '', username: '', image: null };
      return { id, name, username, image };
    },

    /** Adds a person, or changes the one who has the handle already. */
    add({ password = USUAL_PASSWORD, wechatId, ...fields }: NewPerson): Person {
      const known = byUsername(fields.username);
      if (known) return Object.assign(known, fields);
      const username = fields.username.toLowerCase();
      const person: Person = {
        id: randomUUID(),
        name: fields.username,
        displayUsername: fields.username,
        image: null,
        email: `${username}@people.invalid`,
        emailVerified: false,
        phoneNumber: null,
        phoneNumberVerified: Boolean(fields.phoneNumber),
        createdAt: new Date(),
        updatedAt: new Date(),
        description: null,
        banner: null,
        followersListVisible: true,
        followingListVisible: true,
        newcomer: false,
        ...fields,
        username,
      };
      tables.user.push(person);
      const account = (providerId: string, accountId: string, more = {}) =>
        tables.account.push({
          id: randomUUID(),
          providerId,
          accountId,
          userId: person.id,
          ...more,
        });
      if (password) account('credential', person.id, { password: hashPassword(password) });
      if (wechatId) account('wechat', wechatId);
      return person;
    },
  };
}
