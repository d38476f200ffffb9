import { showComingSoon } from '@/components/ui/toast';

type CreationRequest = {
  intent: 'choose' | 'design-artwork' | 'customize-product';
  /** The product to begin with. */
  templateSlug?: string;
};

/** The one way into making something. There is nothing to make yet, and it says so. */
export function beginCreation(_request: CreationRequest): void {
  showComingSoon();
}
