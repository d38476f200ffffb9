import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { useViewerId } from '@/data/session';
import { apiClient } from '@/lib/api-client';

export const attributionKeys = {
  all: ['attribution'] as const,
  /** The query adds the viewer's id. */
  binding: () => [...attributionKeys.all, 'binding'] as const,
};

const bindingSchema = z.object({ bound: z.boolean().optional() });
export type Binding = z.infer<typeof bindingSchema>;

export const fetchBinding = (): Promise<Binding> =>
  readData(bindingSchema, apiClient.get('/app/attribution/binding'));

/** Whether the account belongs to the partner of an invite code, which happens only once. */
export function useBindingStatus() {
  const viewerId = useViewerId();
  return useQuery({
    queryKey: [...attributionKeys.binding(), viewerId],
    queryFn: fetchBinding,
    enabled: Boolean(viewerId),
    staleTime: 5 * 60_000,
  });
}
