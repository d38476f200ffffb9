import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { apiClient } from '@/lib/api-client';
import { normalized } from '@/lib/normalized';

import { type MockupSource, mockupSourcesSchema } from './schema';

export const mockupSourceKeys = {
  all: ['mockup-sources'] as const,
  list: (category: string, kind?: string) =>
    [...mockupSourceKeys.all, category, kind || 'all'] as const,
};

const answerSchema = z.looseObject({ data: z.looseObject({ mockups: mockupSourcesSchema }) });

export const buildMockupRequestParams = (
  category: string,
  kind?: string,
): Record<string, string> => (kind ? { category, kind } : { category });

/** Photos of the product alone come first. Those that fill a screen come only when asked for. */
export function mapMockupsResponse(body: unknown, kind?: string): MockupSource[] {
  const mockups = answerSchema.safeParse(body).data?.data.mockups ?? [];
  const isFlat = (source: MockupSource) => source.kind === 'flat';
  return mockups
    .filter((source) => (kind ? source.kind === kind : isFlat(source) || source.kind === 'model'))
    .sort((one, other) => Number(isFlat(other)) - Number(isFlat(one)));
}

export async function fetchMockups(
  category: string,
  kind?: string,
  { signal }: { signal?: AbortSignal } = {},
): Promise<MockupSource[]> {
  const params = buildMockupRequestParams(category, kind);
  return mapMockupsResponse(await apiClient.get('/mockups', { params, signal }), kind);
}

/** Also for code that needs the photos before it goes on: `queryClient.ensureQueryData`. */
export const mockupSourcesQuery = (category: string, kind?: string) =>
  queryOptions({
    queryKey: mockupSourceKeys.list(category, kind),
    queryFn: () => fetchMockups(category, kind),
    staleTime: 3_600_000,
  });

/** The photographs of a product that designs are put onto. */
export const useMockupSources = (category?: string | null, kind?: string) =>
  useQuery({ ...mockupSourcesQuery(category ?? '', kind), enabled: Boolean(category) });

/** The photo that stands for a product in lists: from the front, and white if there is one. */
export function selectFlatMockupPreview(sources?: MockupSource[]): MockupSource | undefined {
  const flat = (sources ?? []).filter(({ kind }) => kind === 'flat');
  const isFront = ({ side }: MockupSource) => side === 'front';
  const isWhite = ({ color }: MockupSource) => normalized(color) === 'white';
  return (
    flat.find((source) => isFront(source) && isWhite(source)) ??
    flat.find(isFront) ??
    flat.find(isWhite) ??
    flat[0]
  );
}
