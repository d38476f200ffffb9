import { checkData } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';

import { type NotificationPreferences, preferencesSchema } from './schema';

// These answers have no envelope.
const PATH = '/push/preferences';

export const fetchPreferences = async () => checkData(preferencesSchema, await apiClient.get(PATH));

export const savePreferences = async (body: NotificationPreferences) =>
  checkData(preferencesSchema, await apiClient.post(PATH, { body }));
