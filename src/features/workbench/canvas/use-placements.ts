import { useEffect, useEffectEvent } from 'react';

import type { DesignDocument } from '@/features/quick-design/design-document';
import type { DesignInstance } from '@/features/quick-design/design-instance';
import { useDesignStore } from '@/features/quick-design/design-store';
import { isPendingDefaultTransform, type Rect } from '@/features/quick-design/geometry';
import { learnPictureSizes } from '@/features/quick-design/learn-picture-sizes';
import { pictureInBox, toBox } from '@/features/quick-design/picture-place';
import type { Side } from '@/features/quick-design/sides';
import type { PlacementPreset, PrintAreaConfig } from '@/features/quick-design/templates/schema';
import { pause } from '@/lib/pause';

import { isUsablePreset, placeByPreset } from './placement-presets';

type Placing = {
  activeSide: Side;
  instances: DesignInstance[];
  config: PrintAreaConfig;
  /** In units of the canvas. */
  print: Rect;
  placementPresets: PlacementPreset[];
};

/** Gives new and restored pictures their place, as soon as their size is known. */
export function usePlacements({
  activeSide,
  instances,
  config,
  print,
  placementPresets,
}: Placing): void {
  const place = useEffectEvent(() => {
    const design = useDesignStore.getState();
    const { selectedInstanceId, _pendingDraftRestore, _history } = design;
    const find = ({ instancesBySide }: DesignDocument) =>
      instancesBySide[activeSide].find(({ id }) => id === selectedInstanceId);
    const selected = find(design);
    const picture = pictureInBox(selected?.productArtwork);
    const isNew =
      selected !== undefined &&
      picture !== null &&
      isPendingDefaultTransform(selected) &&
      !_pendingDraftRestore?.[activeSide].some(({ id }) => id === selected.id);
    const preset = placementPresets.find((each) => each.isDefault && isUsablePreset(each, config));
    if (isNew && preset) {
      const place = placeByPreset(preset, config, print, picture.size);
      design.updatePatternTransform(toBox(place, picture));
    }
    design.settleSide('front');
    design.settleSide('back');
    const settled = useDesignStore.getState();
    const now = find(settled);
    // The state in which the user finds it is the first one to come back to.
    if (now && !isPendingDefaultTransform(now) && (isNew || _history.length === 0)) {
      settled.pushHistory({ markDirty: false });
    }
  });
  useEffect(() => {
    let isGone = false;
    place();
    // Reading a file would hold up what has just changed.
    void pause()
      .then(() => learnPictureSizes(activeSide))
      .then(() => {
        if (!isGone) place();
      });
    return () => {
      isGone = true;
    };
  }, [activeSide, instances, print.x, print.width]);
}
