import type { StateSectionEntry } from './state-section';

/** One file for each component; add yours here, in the order of the alphabet. */
export const STATE_SECTIONS: StateSectionEntry[] = [];
