import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';

/** The two poles of each dimension, in the order in which the letters of a type stand. */
export const MBTI_DIMENSIONS = [
  {
    key: 'EI',
    left: { code: 'E', label: 'MPUEde' /* Extraverted */ },
    right: { code: 'I', label: '3KbjvS' /* Introverted */ },
  },
  {
    key: 'SN',
    left: { code: 'S', label: 'Se1bO3' /* Sensing */ },
    right: { code: 'N', label: 'FW-QhS' /* Intuitive */ },
  },
  {
    key: 'TF',
    left: { code: 'T', label: 'c0ke4U' /* Thinking */ },
    right: { code: 'F', label: 'HbDzdg' /* Feeling */ },
  },
  {
    key: 'JP',
    left: { code: 'J', label: '39jtEM' /* Judging */ },
    right: { code: 'P', label: '61Xo5i' /* Perceiving */ },
  },
] as const;

export const getDimensionMeta = (key: string) =>
  MBTI_DIMENSIONS.find((dimension) => dimension.key === key) ?? null;

/** The known dimensions in their order, then all others in theirs. */
export function dimensionKeys(strengths: Record<string, number>): string[] {
  const known = MBTI_DIMENSIONS.map(({ key }) => key).filter((key) => key in strengths);
  return [...known, ...Object.keys(strengths).filter((key) => !getDimensionMeta(key))];
}

type DimensionRowProps = { dim: string; strength: number; pref: string | undefined };

/** How strongly somebody leans to one side. */
export function DimensionRow({ dim, strength, pref }: DimensionRowProps) {
  const { _ } = useLingui();
  const percent = Math.round(strength * 100);
  const meta = getDimensionMeta(dim);
  const isLeft = pref === meta?.left.code;
  if (!meta || !(isLeft || pref === meta.right.code)) {
    return (
      <View className="gap-1.5">
        <View className="flex-row justify-between">
          <Typography type="body-xs" weight="semibold">
            {dim}
          </Typography>
          <Typography color="muted" type="body-xs">
            {`${pref ? `${pref} · ` : ''}${percent}%`}
          </Typography>
        </View>
        <View className="h-2 overflow-hidden rounded-full bg-secondary">
          <View className="h-full bg-primary" style={{ width: `${percent}%` }} />
        </View>
      </View>
    );
  }
  const [left, right] = [_(meta.left.label), _(meta.right.label)];
  const start = isLeft ? 'right' : 'left';
  const fill = { width: `${strength * 50}%`, [start]: '50%' } as const;
  return (
    <View className="flex-row items-center gap-3">
      <Pole align="end" isChosen={isLeft} text={isLeft ? `${left} ${percent}%` : left} />
      <View className="h-2 flex-1 overflow-hidden rounded-full bg-secondary">
        <View className="absolute h-full bg-primary" style={fill} />
      </View>
      <Pole align="start" isChosen={!isLeft} text={isLeft ? right : `${percent}% ${right}`} />
    </View>
  );
}

type PoleProps = { text: string; isChosen: boolean; align: 'start' | 'end' };

const Pole = ({ text, isChosen, align }: PoleProps) => (
  <Typography
    align={align}
    className="w-24"
    color={isChosen ? 'default' : 'muted'}
    type="body-xs"
    weight={isChosen ? 'bold' : 'normal'}
  >
    {text}
  </Typography>
);
