import { readData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';
import { apiPath } from '@/lib/api-path';

import { type AppItem, groupSchema } from './schema';

export async function fetchAppItems(slug: string): Promise<AppItem[]> {
  const group = await readData(groupSchema, apiClient.get(apiPath`/metadata/app-images/${slug}`));
  if (!group) throw new Error(`App items response missing data field for slug: ${slug}`);
  return group.items ?? [];
}
