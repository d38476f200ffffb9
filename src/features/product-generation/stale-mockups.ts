import { useLayoutEffect } from 'react';

import { designSignature } from '@/features/quick-design/design-signatures';
import { useDesignStore } from '@/features/quick-design/design-store';
import { SIDES } from '@/features/quick-design/sides';
import type { TemplateColor } from '@/features/quick-design/templates/schema';
import { normalized } from '@/lib/normalized';

/** Takes away pictures of an earlier design before they are shown. */
export function useInvalidateStaleMockups(): void {
  const front = useDesignStore(({ instancesBySide }) => designSignature(instancesBySide.front));
  const back = useDesignStore(({ instancesBySide }) => designSignature(instancesBySide.back));
  useLayoutEffect(() => {
    const { activeSide, _mockupRenderSig, _sideRenderSigs, invalidateMockups } =
      useDesignStore.getState();
    const now = { front, back };
    const isFresh =
      _mockupRenderSig !== null && SIDES.every((side) => _sideRenderSigs[side] === now[side]);
    if (!isFresh) invalidateMockups(now[activeSide], now);
  }, [front, back]);
}

/** In the order of the product's colours; those of other colours come last. */
export function orderMockupsByTemplateColors<Mockup extends { color: string }>(
  mockups: Mockup[],
  colors: Pick<TemplateColor, 'colorIdentifier'>[],
): Mockup[] {
  const ranks = new Map(
    colors.map(({ colorIdentifier }, index) => [normalized(colorIdentifier), index]),
  );
  const rankOf = ({ color }: Mockup) => ranks.get(normalized(color)) ?? colors.length;
  return [...mockups].sort((one, other) => rankOf(one) - rankOf(other));
}
