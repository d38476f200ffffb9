import { z } from 'zod';

import { done, readData } from '@/data/read-data';
import { listOf } from '@/data/schema-parts';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import {
  type AddressFields,
  addressSchema,
  type ParsedAddress,
  parsedAddressSchema,
  suggestionsSchema,
} from './schema';

/** All that the app ever shows: nobody has more. */
const params = { limit: '100' };

export const fetchAddresses = () =>
  readData(listOf(addressSchema), apiClient.get('/addresses', { params }));

export const fetchDefaultAddress = () =>
  readData(addressSchema.nullable(), apiClient.get('/addresses/default'));

export const createAddress = (fields: AddressFields) =>
  done(apiClient.post('/addresses', { body: fields }));

export const updateAddress = (id: string, fields: Partial<AddressFields>) =>
  done(apiClient.put(apiPath`/addresses/${id}`, { body: fields }));

export const makeDefaultAddress = (id: string) =>
  done(apiClient.put(apiPath`/addresses/${id}/default`));

export const deleteAddress = (id: string) => done(apiClient.delete(apiPath`/addresses/${id}`));

export const fetchSuggestions = () =>
  readData(suggestionsSchema, apiClient.get('/addresses/suggestions'));

const parseAnswer = z.object({ success: z.literal(true), data: parsedAddressSchema });

/** Looks for an address in any text. Whatever else the server answers, it has found none. */
export async function parseAddress(text: string): Promise<ParsedAddress | null> {
  const answer = await apiClient.post('/addresses/parse', { body: { text } });
  return parseAnswer.safeParse(answer).data?.data ?? null;
}
