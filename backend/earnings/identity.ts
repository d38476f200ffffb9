/*
 * Keeps who has been verified, and plays the service that gives the verdict on a card and a face.
 * createIdentities holds the shared records, with `demand` as the gate in front of money that goes
 * out. In identityCheck an attempt starts at app-init, app-result is asked until no pending
 * answers are left, and `decide` then writes the verdict into the person's record. A timer leads
 * to `decide` as well, for somebody who stops asking.
 */
import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import type { Person } from '../core/people';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createInbox } from '../notifications/inbox';
import { timeText } from './money-text';

/** Somebody who stops asking for the verdict finds it on the page after this time. */
const DECIDED_AFTER = 60_000;

const TOO_MANY = bilingual('今天认证次数太多，明天再试', 'Too many attempts today. Try tomorrow.');
const CAN_WITHDRAW = bilingual('现在可以提现了', 'You can withdraw now');
const NOT_MATCHED = bilingual('人脸与证件照片不一致', "Your face didn't match the ID photo");

type Identity = {
  /**
   * Only VERIFIED stops a new attempt; after FAILED or during PENDING another one may be started.
   */
  status: 'NONE' | 'PENDING' | 'VERIFIED' | 'FAILED';
  /** Whole only here: answers carry the masks. */
  realName: string | null;
  failReason: string | null;
  verifiedAt: number | null;
};

/**
 * Puts a star in place of the first character, so 'Anna' becomes '*nna'. Spreading splits by code
 * points, which keeps rare characters from being cut in half. A name of one character would leave
 * nothing, so it follows the star as it is.
 */
export const maskName = (name: string): string => `*${[...name].slice(1).join('') || name}`;

/** Who has shown that they are themselves, as `toolkit.shared(createIdentities)`. */
export function createIdentities(toolkit: Toolkit) {
  const { people } = toolkit;
  const inbox = toolkit.shared(createInbox);
  const identities = new Map<string, Identity>();
  /** People whose money goes out without a check. */
  const exempt = new Set<string>();

  // The blank record is stored as well, so that callers can write to what they are given.
  function of(personId: string): Identity {
    const known = identities.get(personId);
    if (known) return known;
    const none: Identity = { status: 'NONE', realName: null, failReason: null, verifiedAt: null };
    identities.set(personId, none);
    return none;
  }
  // Also clears the reason of an earlier failure. The message bears the same time as the
  // verification, so one dated back does not appear as news.
  function pass({ id, name }: Person, verifiedAt = Date.now()): void {
    const verified = { status: 'VERIFIED', realName: name, failReason: null } as const;
    Object.assign(of(id), verified, { verifiedAt });
    const createdAt = new Date(verifiedAt).toISOString();
    inbox.tell(id, 'verification.passed', { body: CAN_WITHDRAW, link: '/earnings', createdAt });
  }

  const linxi = people.byUsername('linxi');
  if (linxi) pass(linxi, Date.now() - 60 * 24 * 3_600_000);

  return {
    of,
    exempt,
    // This looks at the exemption alone, so it stays true for somebody who has already been
    // verified.
    needsCheck: (personId: string) => !exempt.has(personId),
    /** Everything that moves money out asks this first. */
    demand(personId: string): void {
      // PENDING and FAILED are refused just like NONE.
      if (exempt.has(personId) || of(personId).status === 'VERIFIED') return;
      throw new Refusal('KYC_REQUIRED', { status: 403 });
    },
    pass,
  };
}

type Attempt = {
  certifyId: string;
  person: Person;
  passes: boolean;
  /** How often the server is asked before it knows. */
  pending: number;
  /**
   * Both the timer and the app's question can reach the same attempt, and this lets the verdict be
   * written once.
   */
  isDecided: boolean;
};

type Seed = {
  /** The status by handles, and fields of its answer. */
  of?: Record<string, Record<string, unknown>>;
  exempt?: string[];
  /** What becomes of the next attempts. */
  next?: { fails?: boolean; pending?: number };
};

/** The check of somebody's card and face. The camera is the SDK's; here is who gives the verdict. */
export const identityCheck: Feature<Seed> = (toolkit) => {
  const { api, site, people, at } = toolkit;
  const identities = toolkit.shared(createIdentities);
  const attempts: Attempt[] = [];
  const otherAnswers = new Map<string, Record<string, unknown>>();
  // Holds for each attempt started from now on, until another seed replaces it as a whole.
  let next: NonNullable<Seed['next']> = {};

  function decide(attempt: Attempt): void {
    const { person, passes } = attempt;
    if (attempt.isDecided) return;
    attempt.isDecided = true;
    // A person may have several attempts open. Once one of them has passed, a later failure must
    // not take the verification away.
    if (identities.of(person.id).status === 'VERIFIED') return;
    if (passes) identities.pass(person);
    else {
      const failure = { status: 'FAILED', failReason: NOT_MATCHED } as const;
      Object.assign(identities.of(person.id), failure);
    }
  }

  api.get('/kyc/me', (call) => {
    const { id } = signedIn(call);
    const { status, realName, failReason, verifiedAt } = identities.of(id);
    // Both masks depend on realName, so they are null as long as no name has been recorded.
    return ok({
      status,
      realNameMask: realName && maskName(realName),
      idNumberMask: realName && '3301**********0027',
      failReason,
      verifiedAt: timeText(verifiedAt),
      ...otherAnswers.get(id),
    });
  });

  api.post('/kyc/app-init', async (call) => {
    const person = signedIn(call);
    const { metaInfo } = await readBody(call, z.object({ metaInfo: z.string() }));
    // An empty string satisfies the schema, so it needs its own refusal.
    if (!metaInfo) throw new Refusal('INIT_FAILED', { status: 400 });
    if (identities.of(person.id).status === 'VERIFIED') throw new Refusal('ALREADY_VERIFIED');
    const recent = attempts.filter((attempt) => attempt.person.id === person.id);
    // With 19 attempts behind them a person may start the twentieth; the one after that is
    // refused.
    if (recent.length >= 20) throw new Refusal('RATE_LIMITED', { message: TOO_MANY });
    // Attempts are never taken out of the list, so its length always gives a fresh number.
    const certifyId = `certify-${attempts.length + 1}`;
    const { fails = false, pending = 0 } = next;
    attempts.push({ certifyId, person, passes: !fails, pending, isDecided: false });
    return ok({ certifyId });
  });

  api.post('/kyc/app-result', async (call) => {
    const { id } = signedIn(call);
    const { certifyId } = await readBody(call, z.object({ certifyId: z.string() }));
    const attempt = attempts.find((one) => one.certifyId === certifyId);
    if (!attempt) throw new Refusal('ATTEMPT_NOT_FOUND', { status: 404 });
    if (attempt.person.id !== id) throw new Refusal('FORBIDDEN');
    // Each question uses up one pending answer: with pending at 2, the first two are refused as
    // PENDING and the third gets the verdict. If the timer has decided meanwhile, the verdict
    // comes at once.
    if (attempt.pending > 0 && !attempt.isDecided) {
      attempt.pending -= 1;
      const identity = identities.of(id);
      // The timer is set on the change to PENDING, so asking again does not set another.
      if (identity.status !== 'PENDING') {
        identity.status = 'PENDING';
        at(Date.now() + DECIDED_AFTER, () => decide(attempt));
      }
      throw new Refusal('PENDING');
    }
    decide(attempt);
    return ok(attempt.passes ? { passed: true } : { passed: false, subCode: '205' });
  });

  // The camera of the SDK tells its own server what it has seen.
  site.post('/identity-check/:certifyId', (call) => {
    const attempt = attempts.find(({ certifyId }) => certifyId === call.req.param('certifyId'));
    if (!attempt) throw new Refusal('NOT_FOUND');
    // A report here makes the attempt fail. It counts for the person's record as long as `decide`
    // has not run, since that reads `passes` just once.
    attempt.passes = false;
    return ok();
  });

  return {
    seed({ of = {}, exempt = [], next: upcoming }) {
      for (const [username, { status, ...fields }] of Object.entries(of)) {
        const person = people.named(username);
        // Passing fills in the name and time and sends the message. Other statuses are written
        // directly with both cleared, and without a status the record stays as it is and just the
        // answer's fields change.
        if (status === 'VERIFIED') identities.pass(person);
        else if (status) {
          Object.assign(identities.of(person.id), { status, realName: null, verifiedAt: null });
        }
        otherAnswers.set(person.id, fields);
      }
      for (const username of exempt) identities.exempt.add(people.named(username).id);
      if (upcoming) next = upcoming;
    },
  };
};
