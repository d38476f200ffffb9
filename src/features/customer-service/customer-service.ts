import { z } from 'zod';

import { showError } from '@/components/ui/toast';
import { readData } from '@/data/read-data';
import {
  LEGACY_CUSTOMER_SERVICE_URL,
  openWeChatCustomerService,
} from '@/features/wechat/wechat-app';
import { apiClient } from '@/lib/api-client';
import { isApiErrorCode } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

/** Where the question comes from, so that it reaches the right desk. */
type CustomerServiceTarget = {
  source: 'order' | 'product' | 'other';
  orderId?: string;
  productId?: string;
};

// An answer without an address counts as a failure, for which the legacy chat is opened.
const linkSchema = z.object({ url: z.string().regex(/\S/) });

const logger = getLogger('WECHAT');

let isFetchingLink = false;

export async function fetchCustomerServiceLink(
  target: CustomerServiceTarget,
): Promise<{ url: string }> {
  const { source, orderId, productId } = target;
  const params = { source, ...(orderId && { orderId }), ...(productId && { productId }) };
  return readData(linkSchema, apiClient.get('/app/customer-service/link', { params }));
}

/** Opens a chat with customer service in WeChat. Never rejects. */
export async function openCustomerService(target: CustomerServiceTarget): Promise<void> {
  if (isFetchingLink) return;
  isFetchingLink = true;
  let url = LEGACY_CUSTOMER_SERVICE_URL;
  try {
    url = (await fetchCustomerServiceLink(target)).url;
  } catch (error) {
    const refusal = refusalText(error);
    if (refusal) {
      showError(refusal);
      return;
    }
    logger.error('Fetch customer service link failed, falling back to legacy link', error);
  } finally {
    isFetchingLink = false;
  }
  await openWeChatCustomerService(url);
}

function refusalText(error: unknown): string | null {
  if (isApiErrorCode(error, 'RATE_LIMITED'))
    return i18n._('oy84wS' /* Too many attempts. Please try again later. */);
  if (isApiErrorCode(error, 'UNAUTHORIZED'))
    return i18n._('IfQGB2' /* Sign in to contact support */);
  return null;
}
