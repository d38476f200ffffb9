import type { ProductTemplate } from '@/features/quick-design/templates/template-schema';

import type { MockupSource } from './mockup-source';

type ProductRenders = {
  /** Every photograph of the product has its picture. */
  ready: boolean;
  /** The finished pictures by the id of their photograph. */
  urls: Record<string, string>;
};

/** Will put the design onto all photographs of the product while its screen is open. */
export function useProductRenders(
  _template: ProductTemplate | undefined,
  _sources: MockupSource[] | undefined,
): ProductRenders {
  return { ready: false, urls: {} };
}

/** Whether all photographs of the product that is being designed have their pictures. */
export const useProductRendersReady = (): boolean => false;
