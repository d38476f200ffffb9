import type { MessageDescriptor } from '@lingui/core';

export type GuideKey =
  'qd-pick-style' | 'qd-upload' | 'qd-adjust' | 'qd-print-side' | 'qd-pick-color';

export type GuideGesture = 'tap' | 'swipe' | 'drag';

type GuideStep = {
  /** The view that it points at, by the name under which a screen registers it. */
  anchorKey: GuideKey;
  title: MessageDescriptor;
  body: MessageDescriptor;
  gesture?: GuideGesture;
};

type GuideDefinition = {
  /** Lower numbers come first. */
  priority: number;
  /** Completing one guide of a group drops the others that wait. */
  group: string;
  steps: readonly [GuideStep, ...GuideStep[]];
};

const _ = (id: string): MessageDescriptor => ({ id });

/** From the empty product to its colours, in the order in which a newcomer meets them. */
export const GUIDES: Record<GuideKey, GuideDefinition> = {
  'qd-pick-style': {
    priority: 40,
    group: 'qd-category',
    steps: [
      {
        anchorKey: 'qd-pick-style',
        title: _('83me27' /* Pick a style */),
        body: _('O_9WUX' /* Swipe to see more products, then tap the one you like */),
        gesture: 'swipe',
      },
    ],
  },
  'qd-upload': {
    priority: 41,
    group: 'qd-upload',
    steps: [
      {
        anchorKey: 'qd-upload',
        title: _('2zYfcX' /* Upload artwork */),
        body: _('_17Z0j' /* Tap here and choose an image to print */),
        gesture: 'tap',
      },
    ],
  },
  'qd-adjust': {
    priority: 42,
    group: 'editor-adjust',
    steps: [
      {
        anchorKey: 'qd-adjust',
        title: _('kfb3YZ' /* Find the right spot */),
        body: _('ydMFCx' /* Drag the image to move it, pinch to resize it */),
        gesture: 'drag',
      },
    ],
  },
  'qd-print-side': {
    priority: 43,
    group: 'editor-side',
    steps: [
      {
        anchorKey: 'qd-print-side',
        title: _('ZNwDt4' /* An image for each side */),
        body: _('lYBFQq' /* Tap to turn to the other side */),
        gesture: 'tap',
      },
    ],
  },
  'qd-pick-color': {
    priority: 44,
    group: 'confirm',
    steps: [
      {
        anchorKey: 'qd-pick-color',
        title: _('sTNG4S' /* Name and colors */),
        body: _('b__dsJ' /* Open this to name your product and choose its colors */),
        gesture: 'tap',
      },
    ],
  },
};
