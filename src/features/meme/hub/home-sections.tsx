/*
 * Renders the two kinds of home section through one shared layout: a heading that opens the full
 * list, above a horizontal rail of cards. The two exported components differ in where the heading
 * leads and in how a case finds its series key and interaction. They pass both as functions, which
 * the shared layout calls once per case while it builds the rail.
 */
import { useLingui } from '@lingui/react';
import type { Href } from 'expo-router';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable, ScrollView, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useMemeHome } from '../queries';
import {
  type CollectionSection as Collection,
  type MemeCase,
  resolveCaseInteraction,
  type SeriesSection as Series,
} from '../schema';
import { CaseCard } from './case-card';

/**
 * The cases may belong to different series, so the series key is read from each case and the
 * interaction is resolved against the home sections. Those come from the same query that feeds the
 * hub, not through props.
 */
export function CollectionSection({ section }: { section: Collection }) {
  const { data: sections } = useMemeHome();
  const { key, title, cases } = section;
  return (
    <Section
      cases={cases}
      interactionOf={(example) => resolveCaseInteraction(sections, example)}
      openAll={{ pathname: '/meme/collection/[key]', params: { key } }}
      pressedLook="active:opacity-70"
      seriesKeyOf={({ seriesKey }) => seriesKey}
      testID={`meme-collection-section-${key}`}
      title={title}
    />
  );
}

/**
 * Here one series owns the whole row, so both functions ignore the case and return the series' own
 * values. The section key serves the test id alone; routes and cards take `series.key`, and the
 * two must not be swapped. For a 'custom' series the heading skips the template list and opens the
 * quizzes, as its cards do.
 */
export function SeriesSection({ section }: { section: Series }) {
  const { key, title, series } = section;
  const { interaction, goodCases } = series;
  return (
    <Section
      cases={goodCases}
      interactionOf={() => interaction}
      openAll={
        interaction === 'custom'
          ? { pathname: '/meme/mbti', params: { seriesKey: series.key } }
          : { pathname: '/meme/series/[key]', params: { key: series.key } }
      }
      seriesKeyOf={() => series.key}
      testID={`meme-series-section-${key}`}
      title={title}
    />
  );
}

type SectionProps = {
  title: string;
  openAll: Href;
  /**
   * Classes added to the heading. Without them, as in a series section, the heading gets no
   * pressed style from here.
   */
  pressedLook?: string;
  cases: MemeCase[];
  seriesKeyOf: (example: MemeCase) => string;
  interactionOf: (example: MemeCase) => string;
  /**
   * Stem for the ids inside: `x` also yields `x-header` and `x-rail`.
   */
  testID: string;
};

/** A heading that leads to all of it, and some of it in a row from edge to edge. */
function Section({
  title,
  openAll,
  pressedLook = '',
  cases,
  seriesKeyOf,
  interactionOf,
  testID,
}: SectionProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <View className="pb-6" testID={testID}>
      <Pressable
        accessibilityLabel={title}
        className={`mb-2 min-h-8 flex-row items-center gap-3 ${pressedLook}`}
        hitSlop={8}
        onPress={() => navigation.push(openAll)}
        role="button"
        testID={`${testID}-header`}
      >
        <Typography className="flex-1" numberOfLines={1} type="h5" weight="medium">
          {title}
        </Typography>
        <Typography color="muted" type="body-xs">
          {_('yl0Syq' /* Details */)}
        </Typography>
        <Icon as={CaretRightIcon} className="-ml-2 text-muted-foreground" size={12} />
      </Pressable>
      <ScrollView
        // The feed's own inset, which a rail crosses.
        className="-mx-3.5"
        contentContainerClassName="gap-2 px-3.5"
        horizontal
        showsHorizontalScrollIndicator={false}
        testID={`${testID}-rail`}
      >
        {cases.map((example) => (
          <CaseCard
            key={example.id}
            interaction={interactionOf(example)}
            item={example}
            seriesKey={seriesKeyOf(example)}
            showTitle={false}
          />
        ))}
      </ScrollView>
    </View>
  );
}
