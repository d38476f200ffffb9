import { getViewerId } from '@/data/session';

import { AfterSalesError } from './errors';

export const currentAfterSalesUser = (): string | null => getViewerId() ?? null;

/** What is private to one user is neither read nor sent while another one is signed in. */
export function assertAfterSalesUser(userId: string): void {
  if (!userId || userId !== currentAfterSalesUser()) throw new AfterSalesError('UNAUTHORIZED', 401);
}

/** Ids may hold any letter, and names of files and stored entries only some. */
export const idSegment = (id: string): string =>
  Array.from(id, (letter) => letter.codePointAt(0)!.toString(16)).join('-');
