import { useEffect, useState } from 'react';

import { designSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { useMockupSources } from '@/features/quick-design/mockup-sources/queries';
import type { Side } from '@/features/quick-design/sides';
import type { ProductTemplate } from '@/features/quick-design/templates/schema';
import { usePrintCombo } from '@/features/quick-design/templates/use-print-combo';
import { normalized } from '@/lib/normalized';
import { useNetwork } from '@/lib/query-client';

import { createRenderQueue, sideOf } from './render-queue';

const NEXT_TRY_MS = 8000;

type ProductRenders = {
  /** Every photograph of the product has its picture. */
  ready: boolean;
  /** The finished pictures by the id of their photograph. */
  urls: Record<string, string>;
};

/** Puts the design onto all photographs of the product while its screen is open. */
export function useProductRenders(
  template: ProductTemplate | undefined,
  sources: MockupSource[] | undefined,
  onUnprintable: (side: Side) => void,
): ProductRenders {
  const [queue] = useState(() => createRenderQueue(onUnprintable));
  const eligible = useEligibleSources(sources);
  const urls = useDesignStore((design) => design.productRenderUrls);
  const hasLayout = useDesignStore((design) => design._canvasLayout !== null);
  const signature = useDesignStore(({ instancesBySide: { front, back } }) =>
    designSignature([...front, ...back]),
  );
  const ready = isReady(eligible, urls);
  const { isOnline } = useNetwork();
  useEffect(() => {
    // An edit or a fresh design takes the pictures away, and then they are wanted again. So are
    // photographs that could not be had while the phone was offline.
    if (ready || !template?.canvasConfig || !hasLayout || !signature) return;
    const want = () => queue.want({ template, sources: eligible });
    want();
    // Nobody can go on without them, and a server that is busy now may have them a little later.
    const timer = setInterval(want, NEXT_TRY_MS);
    return () => clearInterval(timer);
  }, [queue, template, eligible, ready, hasLayout, signature, isOnline]);
  useEffect(() => () => queue.stop(), [queue]);
  return { ready, urls };
}

/** Whether all photographs of the product that is being designed have their pictures. */
export function useProductRendersReady(): boolean {
  const category = useDesignStore(({ selectedCategory }) => selectedCategory);
  const urls = useDesignStore((design) => design.productRenderUrls);
  return isReady(useEligibleSources(useMockupSources(category).data), urls);
}

const isReady = (eligible: MockupSource[], urls: Record<string, string>) =>
  eligible.length > 0 && eligible.every(({ id }) => urls[id]);

/** Those that show a printed side in a chosen colour. */
function useEligibleSources(sources: MockupSource[] = []): MockupSource[] {
  const { surfaces } = usePrintCombo();
  const chosen = useDesignStore(({ selectedProductColors }) => selectedProductColors);
  const colours = chosen.map(normalized);
  return sources.filter(
    (source) =>
      source.target_quad &&
      surfaces.includes(sideOf(source)) &&
      colours.includes(normalized(source.color)),
  );
}
