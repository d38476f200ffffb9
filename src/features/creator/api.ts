import { readData, unlessRefused } from '@/data/read-data';
import { apiClient } from '@/lib/api-client';

import { verificationSchema } from './schema';

export const fetchVerification = () =>
  readData(verificationSchema, apiClient.get('/creator-verifications'));

export const upgradeToCreator = () =>
  unlessRefused(apiClient.post('/creator-verifications/upgrade'));
