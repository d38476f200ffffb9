type Counts = { postsCount?: number | null; worksCount?: number | null };

/** How many posts a profile shows. Older answers count the works only. */
export const resolveProfilePostsCount = (profile: Counts | null | undefined): number =>
  profile?.postsCount ?? profile?.worksCount ?? 0;
