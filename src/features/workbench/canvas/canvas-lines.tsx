import { DashPathEffect, Group, Line, Rect as SkiaRect, vec } from '@shopify/react-native-skia';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

import type { Rect } from '@/features/quick-design/geometry';
import { placeOf, toPicture } from '@/features/quick-design/picture-place';

import { type LivePattern, NO_PICTURE, type Pattern } from './live-pattern';
import { type Guides, leaves } from './pattern-motion';

const OUTLINE = { strokeWidth: 1.5, style: 'stroke' } as const;

/**
 * Skia compiles what draws a plain outline when it meets the first one. This one, in the colour of
 * its ground, comes with the product, so that a new picture does not have to wait for that.
 */
export const FirstOutline = ({ color }: { color: string }) => (
  <SkiaRect height={8} width={8} x={0} y={0} {...OUTLINE} color={color} />
);

/** What is printed for certain. */
export const SafeAreaOutline = (area: Rect) => (
  <SkiaRect {...area} {...OUTLINE} color="rgba(0, 0, 0, 0.5)">
    <DashPathEffect intervals={[6, 4]} />
  </SkiaRect>
);

type OutlinesProps = {
  live: SharedValue<LivePattern>;
  pattern: Pattern | null;
  print: Rect;
};

/** The frame of the selected picture, and that of the print area once it is left. */
export function Outlines({ live, pattern, print }: OutlinesProps) {
  const key = pattern?.key;
  const picture = pattern ?? NO_PICTURE;
  const exceeded = useDerivedValue(() => {
    const current = live.get();
    const isLeft = leaves(toPicture(current, picture), picture.size, print);
    return current.key === key && isLeft ? 1 : 0;
  });
  const frame = useDerivedValue(() => placeOf(toPicture(live.get(), picture), picture.size));
  const transform = useDerivedValue(() => {
    const { cx, cy, rotation } = frame.get();
    return [{ translateX: cx }, { translateY: cy }, { rotate: (rotation * Math.PI) / 180 }];
  });
  const shown = useDerivedValue(() => (live.get().key === key ? 1 : 0));
  const width = useDerivedValue(() => frame.get().width);
  const height = useDerivedValue(() => frame.get().height);
  const x = useDerivedValue(() => -width.get() / 2);
  const y = useDerivedValue(() => -height.get() / 2);
  return (
    <>
      <Group opacity={exceeded}>
        <SkiaRect
          height={print.height}
          width={print.width}
          x={print.x}
          y={print.y}
          {...OUTLINE}
          color="rgba(0, 0, 0, 0.85)"
        />
      </Group>
      {pattern && (
        <Group opacity={shown} transform={transform}>
          <SkiaRect
            height={height}
            width={width}
            x={x}
            y={y}
            {...OUTLINE}
            color="rgba(0, 120, 255, 0.8)"
          />
        </Group>
      )}
    </>
  );
}

/** Lines that the picture lies on, for as long as it does. */
export function SnapGuides({ area, guides }: { area: Rect; guides: SharedValue<Guides> }) {
  const { x, y, width, height } = area;
  const lines = [
    { axis: 'x', guide: 'start', from: vec(x, y), to: vec(x, y + height) },
    { axis: 'x', guide: 'middle', from: vec(x + width / 2, y), to: vec(x + width / 2, y + height) },
    { axis: 'x', guide: 'end', from: vec(x + width, y), to: vec(x + width, y + height) },
    { axis: 'y', guide: 'start', from: vec(x, y), to: vec(x + width, y) },
    {
      axis: 'y',
      guide: 'middle',
      from: vec(x, y + height / 2),
      to: vec(x + width, y + height / 2),
    },
    { axis: 'y', guide: 'end', from: vec(x, y + height), to: vec(x + width, y + height) },
  ] as const;
  return lines.map((line) => <SnapGuide key={line.axis + line.guide} guides={guides} {...line} />);
}

type SnapGuideProps = {
  guides: SharedValue<Guides>;
  axis: 'x' | 'y';
  guide: Guides['x'];
  from: ReturnType<typeof vec>;
  to: ReturnType<typeof vec>;
};

function SnapGuide({ guides, axis, guide, from, to }: SnapGuideProps) {
  const opacity = useDerivedValue(() => (guides.get()[axis] === guide ? 1 : 0));
  return (
    <Group opacity={opacity}>
      <Line color="rgba(0, 120, 255, 0.6)" p1={from} p2={to} strokeWidth={1}>
        <DashPathEffect intervals={[4, 3]} />
      </Line>
    </Group>
  );
}
