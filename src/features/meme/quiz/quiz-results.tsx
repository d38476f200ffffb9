import { useLingui } from '@lingui/react';
import { type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Typography } from '@/components/ui/typography';

import { ChoiceChip } from '../choice-chip';
import { DimensionRow, dimensionKeys } from './dimension-row';
import type { MbtiQuizResult, SbtiQuizResult } from './schema';

type ResultProps<Result> = {
  result: Result;
  /** `codes` are the types that come close, for the avatar's own choice. */
  onGenerate: (code: string, codes?: string) => void;
  onRetake: () => void;
  bottomInset: number;
};

export function MbtiResultView({ result, ...props }: ResultProps<MbtiQuizResult>) {
  const { _ } = useLingui();
  const { mbti, mbtiCn, preferenceStrength, dimensionPref } = result;
  return (
    <ResultLayout
      {...props}
      code={mbti}
      heading={_('BaWffr' /* Your personality type is */)}
      name={mbtiCn}
      onGenerate={() => props.onGenerate(mbti)}
    >
      <View className="gap-4">
        {dimensionKeys(preferenceStrength).map((key) => (
          <DimensionRow
            key={key}
            dim={key}
            pref={dimensionPref[key]}
            strength={preferenceStrength[key] ?? 0}
          />
        ))}
      </View>
    </ResultLayout>
  );
}

/** The best match first, and no type twice. */
const candidatesOf = ({ primary, allMatches }: SbtiQuizResult) =>
  [primary, ...allMatches].filter(
    ({ code }, index, all) => all.findIndex((other) => other.code === code) === index,
  );

export function SbtiResultView({ result, ...props }: ResultProps<SbtiQuizResult>) {
  const { _ } = useLingui();
  const { primary } = result;
  const candidates = candidatesOf(result);
  const [selected, setSelected] = useState(primary.code);
  const shown = candidates.find(({ code }) => code === selected) ?? primary;
  const isPrimary = shown.code === primary.code;
  const codes = JSON.stringify(candidates.map(({ code, cn }) => ({ code, cn: cn ?? undefined })));
  const text = () => {
    if (!isPrimary)
      return _('c-8vZl' /* {matchScore}% like you */, { matchScore: shown.matchScore });
    return primary.fallback
      ? _(
          'j5f9YT' /* Your answers don't match any type. This is the closest one; you can take the quiz again. */,
        )
      : primary.intro;
  };
  return (
    <ResultLayout
      {...props}
      code={shown.code}
      heading={_('uM9zcE' /* Your SBTI is */)}
      name={shown.cn}
      onGenerate={() => props.onGenerate(shown.code, codes)}
    >
      <View className="gap-2">
        <Typography color="muted" type="body-sm">
          {text()}
        </Typography>
        {isPrimary && !primary.fallback && (
          <Typography color="muted" type="body-xs">
            {_('YlRvLk' /* {0}% match · {1} of {2} dimensions are like you */, {
              0: primary.matchScore,
              1: primary.dimensionHits ?? 0,
              2: primary.totalDims ?? 0,
            })}
          </Typography>
        )}
      </View>
      <View className="gap-3">
        <Typography type="body-sm" weight="bold">
          {_('ETJxfp' /* Also a lot like you */)}
        </Typography>
        <ScrollView
          className="-mx-5"
          contentContainerClassName="gap-2 px-5"
          horizontal
          role="radiogroup"
          showsHorizontalScrollIndicator={false}
        >
          {candidates.map((candidate) => (
            <ChoiceChip
              key={candidate.code}
              isSelected={candidate.code === shown.code}
              label={candidate.code}
              note={candidate.cn}
              onPress={() => setSelected(candidate.code)}
            />
          ))}
        </ScrollView>
      </View>
    </ResultLayout>
  );
}

type ResultLayoutProps = {
  heading: string;
  code: string;
  name: string | null | undefined;
  children: ReactNode;
  onGenerate: () => void;
  onRetake: () => void;
  bottomInset: number;
};

function ResultLayout({
  heading,
  code,
  name,
  children,
  onGenerate,
  onRetake,
  bottomInset,
}: ResultLayoutProps) {
  const { _ } = useLingui();
  return (
    <ScrollView
      contentContainerClassName="gap-7 px-5 pt-4"
      contentContainerStyle={{ paddingBottom: bottomInset + 24 }}
      showsVerticalScrollIndicator={false}
    >
      <View>
        <Typography color="muted" type="body-sm">
          {heading}
        </Typography>
        <Typography className="mt-1 text-5xl font-black" role="heading" weight="bold">
          {code}
        </Typography>
        {name ? (
          <Typography className="text-lg text-content-brand" weight="bold">
            {name}
          </Typography>
        ) : null}
      </View>
      {children}
      <View className="gap-3">
        <Button className="min-h-13" onPress={onGenerate} variant="primary">
          {_('MwUSdI' /* Make my avatar */)}
        </Button>
        <Button className="min-h-13" onPress={onRetake} variant="secondary">
          {_('tvlTHn' /* Take it again */)}
        </Button>
      </View>
    </ScrollView>
  );
}
