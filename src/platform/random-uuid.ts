import { randomUUID } from 'expo-crypto';

/** An id that nobody else makes. */
export function randomUuid(): string {
  try {
    return randomUUID();
  } catch {
    // Browsers have it only on safe origins, which a phone on the developer's network is not.
    return 'xxxxxxxx-xxxx-4xxx-vxxx-xxxxxxxxxxxx'.replace(/[xv]/g, (place) => {
      const digit = Math.floor(Math.random() * 16);
      return (place === 'x' ? digit : (digit % 4) + 8).toString(16);
    });
  }
}
