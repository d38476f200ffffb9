/**
 * Builds React Query keys from general to specific, so that invalidating a prefix reaches all that
 * lies under it.
 */
export const designKeys = {
  all: ['quick-design'] as const,
  templates: () => [...designKeys.all, 'templates'] as const,
  template: (slug: string) => [...designKeys.templates(), slug] as const,
  podTemplates: () => [...designKeys.all, 'pod-templates'] as const,
  mockup: (id: string) => [...designKeys.all, 'mockup', id] as const,
};

export const mockupSourceKeys = {
  all: ['mockup-sources'] as const,
  // A missing or empty kind becomes 'all', so both share one cache entry per category.
  list: (category: string, kind?: string) =>
    [...mockupSourceKeys.all, category, kind || 'all'] as const,
};
