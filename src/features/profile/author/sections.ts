/** The pages of an author, in their order. */
export const AUTHOR_PROFILE_TABS = ['works', 'products'] as const;
export type AuthorProfileTab = (typeof AUTHOR_PROFILE_TABS)[number];

/** What a link asks for, if there is such a page. */
export const parseAuthorProfileTabParam = (
  value: string | undefined,
): AuthorProfileTab | undefined => AUTHOR_PROFILE_TABS.find((tab) => tab === value);
