/** The pages of one's own profile, in their order. */
export const PROFILE_SECTIONS = ['products', 'drafts', 'works', 'materials'] as const;
export type ProfileSection = (typeof PROFILE_SECTIONS)[number];

/** What a link asks for, if there is such a page. */
export const parseProfileSectionParam = (value: string | undefined): ProfileSection | undefined =>
  PROFILE_SECTIONS.find((section) => section === value);
