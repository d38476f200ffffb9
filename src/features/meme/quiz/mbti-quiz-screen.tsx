import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { type ReactNode, useRef, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import Animated, { FadeInRight, FadeOutLeft } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ariaState } from '@/components/ui/accessibility-state';
import { confirm } from '@/components/ui/alert-dialog';
import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { DOUBLE_TAP_MS } from '@/components/ui/past-double-tap';
import { Skeleton } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { showError } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { apiErrorMessage } from '@/lib/api-errors';
import { pause } from '@/lib/pause';
import { useRestartHold } from '@/lib/restart-hold';
import { isWithin, steadyNow } from '@/lib/steady-clock';
import { useTimer } from '@/lib/use-timer';
import { useGoBack } from '@/navigation/go-back';
import { useRouteParams } from '@/navigation/route-params';

import { useMbtiQuiz } from '../queries';
import { useSubmitQuiz } from './mutations';
import { stageOf } from './quiz-progress';
import { MbtiResultView, SbtiResultView } from './quiz-results';
import { isSbtiResult, type MbtiQuiz, type QuizResult, quizTypeOf } from './schema';
import { SegmentedProgress } from './segmented-progress';

/** Guests begin with the choice of a quiz. */
const GUESTS_RETURN_TO = '/meme/mbti';
/** Long enough to see what was tapped. */
const QUIZ_AUTO_ADVANCE_MS = 140;
/** The result waits at least so long: shown at once, it would not seem worked out. */
const QUIZ_MIN_RESULT_MS = 1200;

/** Asks one question after the other, and says who somebody is. */
export function MbtiQuizScreen() {
  const { _ } = useLingui();
  const router = useRouter();
  const { top, bottom } = useSafeAreaInsets();
  const leave = useGoBack();
  const kind = quizTypeOf(useRouteParams().type);
  const isSignedIn = useAuthenticatedRoute(GUESTS_RETURN_TO) === 'authenticated';
  const { data: quiz, isPending, refetch } = useMbtiQuiz(kind, isSignedIn);
  const { mutateAsync: submit } = useSubmitQuiz(kind);

  const [position, setPosition] = useState(0);
  const [answers, setAnswers] = useState<number[]>([]);
  const [result, setResult] = useState<QuizResult | null>(null);
  const [pendingOption, setPendingOption] = useState<number | null>(null);
  const [isSubmitting, setIsSubmitting] = useState(false);
  /** From the tap until the next question is there, nothing else is taken. */
  const isBusy = useRef(false);
  const answeredAt = useRef<number | null>(null);
  const timer = useTimer();
  useRestartHold(answers.length > 0 && result === null);

  async function finish(allAnswers: number[]): Promise<void> {
    setIsSubmitting(true);
    try {
      const [found] = await Promise.all([submit(allAnswers), pause(QUIZ_MIN_RESULT_MS)]);
      setResult(found);
    } catch (error) {
      const text = _('rrcjXa' /* That didn't get through. Tap the last answer again. */);
      showError(apiErrorMessage(error, text));
    }
    setIsSubmitting(false);
  }

  async function advance({ questions }: MbtiQuiz, option: number): Promise<void> {
    // Whatever was answered after this question is out of date.
    const allAnswers = [...answers.slice(0, position), option];
    setAnswers(allAnswers);
    if (position + 1 < questions.length) setPosition(position + 1);
    else await finish(allAnswers);
  }

  const choose = (option: number) => {
    // The second tap of a double tap falls on the next question, which nobody has read yet.
    if (isBusy.current || isWithin(answeredAt.current, DOUBLE_TAP_MS) || !quiz) return;
    isBusy.current = true;
    answeredAt.current = steadyNow();
    setPendingOption(option);
    timer.start(() => {
      setPendingOption(null);
      void advance(quiz, option).finally(() => {
        isBusy.current = false;
      });
    }, QUIZ_AUTO_ADVANCE_MS);
  };

  const confirmExit = () => {
    if (isBusy.current) return;
    if (answers.length === 0) return leave();
    confirm({
      title: _('5XEhz1' /* Leaving mid-quiz? */),
      message: _('-cv1J-' /* Your progress won't be saved */),
      label: _('LKJ7J5' /* Leave */),
      isDestructive: true,
      cancelLabel: _('C9jmZH' /* Keep going */),
      onConfirm: leave,
    });
  };
  const handleBack = () => {
    if (isBusy.current) return;
    if (position > 0) setPosition(position - 1);
    else confirmExit();
  };

  const retake = () => {
    setPosition(0);
    setAnswers([]);
    setResult(null);
  };
  const makeAvatar = (code: string, codes?: string) =>
    router.replace({
      pathname: '/meme/mbti/avatar',
      params: { kind, code, ...(codes !== undefined && { codes }) },
    });

  if (result) {
    const actions = { onGenerate: makeAvatar, onRetake: retake, bottomInset: bottom };
    return (
      <View className="flex-1 bg-background" style={{ paddingTop: top }}>
        <AppBar>
          <CloseAction edge="leading" onPress={leave} />
        </AppBar>
        {isSbtiResult(result) ? (
          <SbtiResultView result={result} {...actions} />
        ) : (
          <MbtiResultView result={result} {...actions} />
        )}
      </View>
    );
  }

  const content = () => {
    if (!isSignedIn || isPending) {
      return (
        <Centre>
          <Spinner />
        </Centre>
      );
    }
    if (!quiz?.questions[position]) {
      return (
        <LoadError
          onRetry={refetch}
          retryLabel={_('YvXpzm' /* Try again */)}
          title={_('obc5L_' /* Couldn't load the questions */)}
        />
      );
    }
    if (isSubmitting) {
      return (
        <Centre>
          <Skeleton className="size-24 rounded-card" />
          <Typography aria-live="polite" color="muted">
            {_('H8c5y9' /* Working you out */)}
          </Typography>
        </Centre>
      );
    }
    return (
      <Question
        bottomInset={bottom}
        onChoose={choose}
        pendingOption={pendingOption}
        position={position}
        quiz={quiz}
      />
    );
  };
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <AppBar className="justify-between">
        <BackAction hitSlop={12} onPress={handleBack} />
        <CloseAction edge="trailing" onPress={confirmExit} />
      </AppBar>
      {content()}
    </View>
  );
}

const Centre = ({ children }: { children: ReactNode }) => (
  <View className="flex-1 items-center justify-center gap-5 pb-16">{children}</View>
);

type CloseActionProps = { edge: 'leading' | 'trailing'; onPress: () => void };

function CloseAction({ edge, onPress }: CloseActionProps) {
  const { _ } = useLingui();
  return (
    <AppBarAction
      accessibilityLabel={_('GS2Ofk' /* Close */)}
      edge={edge}
      hitSlop={12}
      onPress={onPress}
    >
      <Icon as={XIcon} size={24} />
    </AppBarAction>
  );
}

type QuestionProps = {
  quiz: MbtiQuiz;
  position: number;
  /** The option that was just tapped. */
  pendingOption: number | null;
  onChoose: (option: number) => void;
  bottomInset: number;
};

function Question({ quiz, position, pendingOption, onChoose, bottomInset }: QuestionProps) {
  const { _ } = useLingui();
  const stages = [
    _('LiV-ml' /* Warming up */),
    _('DSWeig' /* Hitting stride */),
    _('UgmzB3' /* Final stretch */),
  ];
  const { total, questions } = quiz;
  const question = questions[position];
  return (
    <ScrollView
      contentContainerClassName="gap-6 px-5 pt-2"
      contentContainerStyle={{ paddingBottom: bottomInset + 24 }}
      showsVerticalScrollIndicator={false}
    >
      <View className="gap-2">
        <SegmentedProgress index={position} total={total} />
        <View className="flex-row justify-between gap-3">
          <Typography color="muted" type="body-xs">
            {_('1NWjXJ' /* Question {0}/{1} */, { 0: position + 1, 1: total })}
          </Typography>
          <Typography color="muted" type="body-xs">
            {stages[stageOf(position, stages.length)]}
          </Typography>
        </View>
      </View>
      <Animated.View
        key={position}
        className="gap-6"
        entering={FadeInRight.duration(200)}
        exiting={FadeOutLeft.duration(150)}
      >
        <Typography className="text-2xl" role="heading" weight="bold">
          {question?.text}
        </Typography>
        <View className="gap-3">
          {question?.options.map((option) => {
            const isSelected = option.index === pendingOption;
            return (
              <Pressable
                key={option.index}
                {...ariaState({ selected: isSelected })}
                className={cn(
                  'min-h-14 justify-center rounded-card-compact border px-4 py-3 active:opacity-70',
                  isSelected
                    ? 'border-stroke-selected-brand bg-primary/10'
                    : 'border-border bg-card',
                )}
                onPress={() => onChoose(option.index)}
                role="button"
                testID="quiz-option"
              >
                <Typography>{option.text}</Typography>
              </Pressable>
            );
          })}
        </View>
      </Animated.View>
    </ScrollView>
  );
}
