/** Names of colours, sides and categories: records of one product differ in how they write them. */
export const normalized = (text: string): string => text.trim().toLowerCase();
