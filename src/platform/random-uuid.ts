import { randomUUID } from 'expo-crypto';

/** An id that nobody else makes. */
export function randomUuid(): string {
  try {
    return randomUUID();
  } catch {
    // Browsers have it only on safe origins, which a phone on the developer's network is not.
    const pieces = Array.from({ length: 4 }, () => Math.random().toString(36).slice(2, 10));
    return `pv-${Date.now().toString(36)}-${pieces.join('')}`;
  }
}
