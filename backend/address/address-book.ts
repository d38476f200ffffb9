import { z } from 'zod';

import type { Address, AddressFields } from '../../src/features/address/schema';
import { type Call, ok, readBody, signedIn } from '../core/answers';
import type { Feature, Toolkit } from '../core/feature';
import { Refusal } from '../core/refusal';
import { type AddressBooks, FIRST_ADDRESSES, USUAL_ADDRESS } from './first-addresses';
import { recogniseAddress } from './recognise';

const optional = z.string().min(1).max(50).nullable();
const fieldsSchema = z.object({
  receiverName: z.string().min(1).max(50),
  receiverPhone: z.string().regex(/^1[3-9]\d{9}$/),
  province: z.string().min(1),
  city: optional,
  district: optional,
  street: optional,
  detailAddress: z.string().min(1).max(200),
  label: optional,
  isDefault: z.boolean(),
} satisfies Record<keyof AddressFields, z.ZodType>);

/** The addresses of a person, the newest first. Orders look them up here, too. */
export function createAddressBooks({ people }: Toolkit) {
  const books = new Map<string, Address[]>();
  let lastId = 0;

  const bookOf = (personId: string): Address[] =>
    books.get(personId) ?? books.set(personId, []).get(personId)!;

  function change(book: Address[], address: Address, fields: Partial<Address>): Address {
    if (fields.isDefault) for (const other of book) other.isDefault = false;
    return Object.assign(address, fields);
  }
  function add(book: Address[], fields: Partial<Address>): Address {
    const address = { id: `address-${(lastId += 1)}`, ...USUAL_ADDRESS };
    book.unshift(address);
    return change(book, address, fields);
  }
  function fill(newBooks: AddressBooks): void {
    for (const [username, addresses] of Object.entries(newBooks)) {
      const book = bookOf(people.named(username).id);
      book.length = 0;
      for (const address of addresses.toReversed()) add(book, address);
    }
  }
  fill(FIRST_ADDRESSES);
  return { bookOf, change, add, fill };
}

export const addressBook: Feature<AddressBooks> = (toolkit) => {
  const { api } = toolkit;
  const { bookOf, change, add, fill } = toolkit.shared(createAddressBooks);

  const myBook = (call: Call) => bookOf(signedIn(call).id);
  const find = (call: Call): Address => {
    const found = myBook(call).find(({ id }) => id === call.req.param('id'));
    if (!found) throw new Refusal('NOT_FOUND');
    return found;
  };

  api.get('/addresses', (call) => {
    const book = myBook(call);
    return ok([
      ...book.filter(({ isDefault }) => isDefault),
      ...book.filter(({ isDefault }) => !isDefault),
    ]);
  });
  api.get('/addresses/default', (call) =>
    ok(myBook(call).find(({ isDefault }) => isDefault) ?? null),
  );
  api.get('/addresses/suggestions', (call) => {
    const { name, phoneNumber } = signedIn(call);
    const pairs = myBook(call).map((address) => ({
      name: address.receiverName,
      phone: address.receiverPhone,
    }));
    const phones = new Set(pairs.map(({ phone }) => phone));
    // Accounts keep the country code.
    if (phoneNumber && !phones.has(phoneNumber.slice(-11))) phones.add(phoneNumber);
    const receiverNames = new Set([name, ...pairs.map((pair) => pair.name)]);
    return ok({
      accountPhone: phoneNumber,
      phones: [...phones].map((phone) => ({ phone })),
      receiverNames: [...receiverNames].map((receiver) => ({ name: receiver })),
      pairs,
    });
  });
  api.post('/addresses/parse', async (call) => {
    signedIn(call);
    const { text } = await readBody(call, z.object({ text: z.string() }));
    return ok(recogniseAddress(text));
  });
  api.post('/addresses', async (call) => ok(add(myBook(call), await readBody(call, fieldsSchema))));
  api.put('/addresses/:id', async (call) =>
    ok(change(myBook(call), find(call), await readBody(call, fieldsSchema.partial()))),
  );
  api.put('/addresses/:id/default', (call) =>
    ok(change(myBook(call), find(call), { isDefault: true })),
  );
  api.delete('/addresses/:id', (call) => {
    const book = myBook(call);
    book.splice(book.indexOf(find(call)), 1);
    return ok({});
  });

  return { seed: fill };
};
