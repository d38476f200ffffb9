import { useLingui } from '@lingui/react';
import { type ReactNode, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ariaState } from '@/components/ui/accessibility-state';
import { AppBar } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

import { codeOptions } from '../avatar/code-options';
import { CodePickerSheet } from '../avatar/code-picker-sheet';
import { useMemeHome, usePersonas } from '../queries';
import { homeSeriesList } from '../schema';
import type { QuizType } from './schema';

const EXAMPLES: Record<QuizType, string> = {
  sbti: 'WOC! · BOSS · ZZZZ · SOLO…',
  mbti: 'INFP · ENTP · INTJ · ESFJ…',
};

/** The way to a personality avatar: through a quiz, or at once for who knows their type. */
export function MbtiLandingScreen() {
  const { _ } = useLingui();
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useGoBack();
  const navigation = useGuardedNavigation();
  const { seriesKey } = useRouteParams();
  const { data: sections, isPending } = useMemeHome();
  const allSeries = homeSeriesList(sections);
  const series =
    allSeries.find(({ key }) => key === seriesKey) ??
    allSeries.find(({ interaction }) => interaction === 'custom');

  const [kind, setKind] = useState<QuizType>('sbti');
  const [isPickerOpen, setIsPickerOpen] = useState(false);
  const gate = useAuthActionGate('/meme/mbti');
  const isSignedIn = gate.status === 'authenticated';
  const personas = usePersonas(kind, isSignedIn);

  const startQuiz = () =>
    gate.run(() => navigation.push({ pathname: '/meme/mbti/quiz', params: { type: kind } }));
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <AppBar className="gap-1">
        <BackAction hitSlop={12} onPress={goBack} />
        <Typography className="flex-1 text-lg" numberOfLines={1} role="heading" weight="bold">
          {series?.title ?? _('9LhN6-' /* Personality Avatar */)}
        </Typography>
      </AppBar>
      {isPending ? (
        <View className="flex-1 items-center justify-center">
          <Spinner />
        </View>
      ) : (
        <ScrollView
          contentContainerClassName="gap-6 px-5 pt-6"
          contentContainerStyle={{ paddingBottom: bottom + 24 }}
          showsVerticalScrollIndicator={false}
        >
          <View className="gap-2">
            <Typography className="text-4xl font-black" role="heading" weight="bold">
              {_('6kxll3' /* What kind of person are you? */)}
            </Typography>
            <Typography color="muted" type="body-sm">
              {_('rylada' /* Take the quiz, then see yourself as an avatar */)}
            </Typography>
          </View>
          <View className="flex-row gap-1 rounded-full bg-secondary p-1" role="radiogroup">
            <SegmentPill active={kind === 'sbti'} onPress={() => setKind('sbti')}>
              SBTI
            </SegmentPill>
            <SegmentPill active={kind === 'mbti'} onPress={() => setKind('mbti')}>
              MBTI
            </SegmentPill>
          </View>
          <Animated.View key={kind} className="min-h-18 gap-2" entering={FadeIn.duration(120)}>
            <Typography color="muted" type="body-sm">
              {kind === 'sbti'
                ? _(
                    'swVOtW' /* Questions that aren't quite serious, and a result that is quite you */,
                  )
                : _(
                    'SFI-th' /* Four classic dimensions in little everyday scenes: how you think, decide and pack your suitcase */,
                  )}
            </Typography>
            <Typography className="opacity-60" color="muted" type="body-xs">
              {EXAMPLES[kind]}
            </Typography>
          </Animated.View>
          <View className="gap-3">
            <Button className="min-h-13" onPress={startQuiz} variant="primary">
              {_('RgZLgW' /* Start the quiz */)}
            </Button>
            <Button
              className="min-h-13"
              onPress={() => gate.run(() => setIsPickerOpen(true))}
              variant="secondary"
            >
              {kind === 'sbti'
                ? _('CZhm2z' /* I know my SBTI — generate now */)
                : _('__zAKA' /* I know my MBTI — generate now */)}
            </Button>
          </View>
        </ScrollView>
      )}
      <CodePickerSheet
        errored={personas.isError}
        loading={personas.isPending && isSignedIn}
        onClose={() => setIsPickerOpen(false)}
        onRetry={personas.refetch}
        onSelect={(code) =>
          navigation.push({ pathname: '/meme/mbti/avatar', params: { kind, code } })
        }
        options={codeOptions(kind, personas.data)}
        selected={null}
        visible={isPickerOpen}
      />
    </View>
  );
}

type SegmentPillProps = { active: boolean; onPress: () => void; children: ReactNode };

function SegmentPill({ active, onPress, children }: SegmentPillProps) {
  return (
    <Pressable
      {...ariaState({ checked: active })}
      className={cn(
        'min-h-11 flex-1 items-center justify-center rounded-full',
        active ? 'bg-background' : 'active:opacity-70',
      )}
      hitSlop={4}
      onPress={onPress}
      role="radio"
    >
      <Typography
        color={active ? 'default' : 'muted'}
        type="body-sm"
        weight={active ? 'bold' : 'normal'}
      >
        {children}
      </Typography>
    </Pressable>
  );
}
