import { createPendingGenerations } from '@/features/image-tools/pending-generations';
import { useDesignStore } from '@/features/quick-design/design-store';
import { i18n } from '@/lib/i18n/i18n';

import { picturesOfDesign } from './product-pictures';

/** For the design that is open when a result arrives, which may have come back from a draft. */
export const productGenerations = createPendingGenerations({
  storageKey: 'product-image-pending-generations-v1',
  findTarget: (id, originUri) =>
    picturesOfDesign(useDesignStore.getState()._designNumber)(id, originUri),
  whenGone: 'drop',
  logName: 'Product image',
  doneText: (name) => i18n._('P5NNQp' /* “{0}” is ready */, { 0: name }),
});
