import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

// Cheap on purpose: the records live in memory, and every test begins with new ones.
const digest = (password: string, salt: string) => scryptSync(password, salt, 32, { N: 256 });

export function hashPassword(password: string): string {
  const salt = randomBytes(16).toString('hex');
  return `${salt}:${digest(password, salt).toString('hex')}`;
}

export function isPassword(password: string, hash: string): boolean {
  const [salt = '', expected = ''] = hash.split(':');
  return timingSafeEqual(digest(password, salt), Buffer.from(expected, 'hex'));
}
