/**
 * Lists the printable sides once, for the type and the schema's check.
 */
export const SIDES = ['front', 'back'] as const;
export type Side = (typeof SIDES)[number];
export const otherSide = (side: Side): Side => (side === 'front' ? 'back' : 'front');
