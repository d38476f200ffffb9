import type { Feature } from '../core/feature';

/** Will hear which generations people have been told about. */
export const followedGenerations: Feature = () => {};
