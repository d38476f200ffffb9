/*
 * Keeps the accounts that creators are paid to, and serves listing, adding, removing and choosing
 * the default. Adding runs in a fixed order: the identity gate, the holder's name, the search for
 * an account already known, and then the limit. The full logon id is not stored, so a known
 * account is found by its hash. Routes that change an account look it up among those of the
 * signed-in person, which keeps them away from anybody else's.
 */
import { createHash } from 'node:crypto';

import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createIdentities, maskName } from './identity';

const MOST_ALIPAY_ACCOUNTS = 3;
const OTHER_NAME = bilingual('收款人姓名与实名不一致', "The name doesn't match the verified one");
const TOO_MANY = bilingual('最多添加三个支付宝账户', 'You can have up to three Alipay accounts');
const IS_DEFAULT = bilingual('先把其他账户设为默认', 'First make another account the default');

/** What a withdrawal keeps of the account that it went to. */
export type AccountSnapshot = {
  accountType: string;
  holderNameMask: string;
  bankName: string | null;
  bankBranch: string | null;
  bankCardNoMask: string | null;
  isPublicAccount: boolean;
};
type PayoutAccount = AccountSnapshot & { id: string; isDefault: boolean };

/** Only masks are kept of where the money goes, and a sum by which the same account is known again. */
type StoredAccount = PayoutAccount & { ownerId: string; sum: string };

/**
 * With an @, two characters of the part before it are kept, so anna turns into an*** in front of
 * its host. Otherwise the first three and last four stay, and 13800138000 becomes 138****8000.
 */
function maskLogonId(logonId: string): string {
  const [name = '', host] = logonId.split('@');
  if (host) return `${name.slice(0, 2)}***@${host}`;
  return logonId.replace(/^(.{3}).*(.{4})$/, '$1****$2');
}
const sumOf = (logonId: string) => createHash('sha256').update(logonId).digest('hex');

/** Where creators are paid, as `toolkit.shared(createPayoutAccounts)`. */
export function createPayoutAccounts({ people }: Pick<Toolkit, 'people'>) {
  // Removing and clearing put a new array here instead of changing the old one, so code has to
  // read this variable anew and not hold on to its value.
  let accounts: StoredAccount[] = [];
  // Does not go down when an account is removed, so ids are not used twice.
  let count = 0;
  const of = (ownerId: string) => accounts.filter((account) => account.ownerId === ownerId);

  // The given fields win over the defaults, but ownerId and sum come last and cannot be overridden
  // by them. An owner's first account becomes the default, because the others are counted before
  // it is pushed.
  function add(ownerId: string, fields: Partial<PayoutAccount>, sum = ''): StoredAccount {
    const account = {
      id: `payout-${(count += 1)}`,
      accountType: 'ALIPAY',
      holderNameMask: '',
      bankName: null,
      bankBranch: null,
      bankCardNoMask: null,
      isPublicAccount: false,
      isDefault: of(ownerId).length === 0,
      ...fields,
      ownerId,
      sum,
    };
    accounts.push(account);
    return account;
  }

  const linxi = people.byUsername('linxi');
  if (linxi) {
    const mask = { holderNameMask: maskName(linxi.name), bankCardNoMask: '138****8000' };
    // The sum is made from the whole number behind the mask, so adding that number again finds
    // this account.
    add(linxi.id, mask, sumOf('13800138000'));
  }

  return {
    of,
    add,
    find(ownerId: string, id: string): StoredAccount {
      const account = of(ownerId).find((one) => one.id === id);
      if (!account) throw new Refusal('NOT_FOUND');
      return account;
    },
    // Compares by object, so it needs the account that the store gave out and not a copy. `void`
    // keeps the new list from being returned.
    remove: (account: StoredAccount) => void (accounts = accounts.filter((one) => one !== account)),
    clear: (ownerId: string) =>
      void (accounts = accounts.filter((account) => account.ownerId !== ownerId)),
  };
}

const newAccountSchema = z.object({
  accountType: z.literal('ALIPAY'),
  alipayLogonId: z.string().min(3).max(100),
  holderName: z.string().min(2).max(30),
});

/**
 * Owner and sum stay inside. The rest is passed on whole, so a new private field of StoredAccount
 * has to be taken out here too.
 */
const answer = ({ ownerId: _ownerId, sum: _sum, ...account }: StoredAccount) => account;
/**
 * The fields are named one by one, so that id and isDefault, which belong to the live account,
 * stay out of what a withdrawal keeps.
 */
export const snapshotOf = ({
  accountType,
  holderNameMask,
  bankName,
  bankBranch,
  bankCardNoMask,
  isPublicAccount,
}: StoredAccount): AccountSnapshot => ({
  accountType,
  holderNameMask,
  bankName,
  bankBranch,
  bankCardNoMask,
  isPublicAccount,
});

export const payoutAccounts: Feature<Record<string, Partial<PayoutAccount>[]>> = (toolkit) => {
  const { api, people } = toolkit;
  const store = toolkit.shared(createPayoutAccounts);
  const identities = toolkit.shared(createIdentities);

  api.get('/payout-accounts', (call) => ok(store.of(signedIn(call).id).map(answer)));

  api.post('/payout-accounts', async (call) => {
    const { id, name } = signedIn(call);
    const { alipayLogonId, holderName } = await readBody(call, newAccountSchema);
    identities.demand(id);
    // Somebody exempt gets past the gate without a verified name, and then the name of their
    // profile is compared instead.
    const realName = identities.of(id).realName ?? name;
    if (holderName !== realName) {
      throw new Refusal('HOLDER_NAME_MISMATCH', { status: 400, message: OTHER_NAME });
    }
    // Lower case comes first, so that the same id typed in capitals gives the same sum.
    const sum = sumOf(alipayLogonId.toLowerCase());
    const known = store.of(id).find((account) => account.sum === sum);
    // Adding a known account again gives back the one that is there. Coming before the limit, this
    // also works for somebody who already has three.
    if (known) return ok(answer(known));
    const sameType = store.of(id).filter(({ accountType }) => accountType === 'ALIPAY');
    if (sameType.length >= MOST_ALIPAY_ACCOUNTS) {
      throw new Refusal('TOO_MANY_ACCOUNTS', { status: 400, message: TOO_MANY });
    }
    const masks = {
      holderNameMask: maskName(holderName),
      bankCardNoMask: maskLogonId(alipayLogonId),
    };
    return ok(answer(store.add(id, masks, sum)));
  });

  api.delete('/payout-accounts/:id', (call) => {
    const account = store.find(signedIn(call).id, call.req.param('id'));
    // The default has to be handed to another account first, so somebody with a single default
    // account cannot remove it.
    if (account.isDefault) throw new Refusal('DEFAULT_ACCOUNT', { message: IS_DEFAULT });
    store.remove(account);
    return ok({});
  });

  api.patch('/payout-accounts/:id/default', (call) => {
    const { id } = signedIn(call);
    const chosen = store.find(id, call.req.param('id'));
    // One pass sets the chosen account and unsets the others, which leaves exactly one default.
    // Comparing objects works because `find` and `of` give out the stored accounts themselves.
    for (const account of store.of(id)) account.isDefault = account === chosen;
    return ok({});
  });

  return {
    /** All accounts of people, by their handles. */
    seed(all) {
      for (const [username, accounts] of Object.entries(all)) {
        const { id } = people.named(username);
        // Clearing first means that the seeded accounts replace the old ones, and the first of
        // them becomes the default unless its fields say otherwise. People whom the seed does not
        // name keep theirs.
        store.clear(id);
        for (const account of accounts) store.add(id, account);
      }
    },
  };
};
