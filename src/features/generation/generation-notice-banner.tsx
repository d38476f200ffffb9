import { useLingui } from '@lingui/react';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { Pressable, useWindowDimensions, View } from 'react-native';
import Animated, { Easing, Keyframe, ReduceMotion } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { LiveRegion } from '@/components/ui/live-region';
import { Portal } from '@/components/ui/portal';
import { Progress } from '@/components/ui/progress';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useGalleryTaskProgressPresentation } from '@/features/gallery/tasks/task-polling';
import { tryLockNavigation } from '@/navigation/navigation-lock';
import { openLink } from '@/navigation/open-link';

import {
  type GenerationNotice,
  settleGenerationNotice,
  useFollowedGenerations,
  useGenerationNotice,
} from './generation-notice';

const AWAY = { opacity: 0, transform: [{ translateY: -120 }, { scale: 0.98 }] };
const IN_PLACE = { opacity: 1, transform: [{ translateY: 0 }, { scale: 1 }] };
const ENTER = new Keyframe({
  0: AWAY,
  76: {
    opacity: 1,
    transform: [{ translateY: 3 }, { scale: 1 }],
    easing: Easing.out(Easing.cubic),
  },
  100: { ...IN_PLACE, easing: Easing.out(Easing.quad) },
})
  .duration(240)
  .reduceMotion(ReduceMotion.System);
const LEAVE = new Keyframe({
  0: IN_PLACE,
  100: { ...AWAY, easing: Easing.in(Easing.cubic) },
})
  .duration(160)
  .reduceMotion(ReduceMotion.System);

export function GenerationNoticeBanner() {
  useFollowedGenerations();
  const { notice } = useGenerationNotice();
  const { top } = useSafeAreaInsets();
  const width = Math.min(Math.max(0, useWindowDimensions().width - 32), 520);
  const last = notice?.tasks.at(-1);

  const open = () => {
    // Checked first: if the press cannot open anything, the notice has to stay.
    if (!notice || !tryLockNavigation()) return;
    settleGenerationNotice();
    const id = notice.tasks.length === 1 && last?.workId;
    if (id) openLink({ pathname: '/gallery/work/[id]', params: { id, owner: 'me' } });
    else openLink('/(tabs)/profile');
  };
  return (
    <Portal hostName="in-app-notifications">
      <View
        className="absolute inset-x-0 items-center"
        pointerEvents="box-none"
        style={{ top: top + 8 }}
      >
        {notice && last && (
          <Animated.View
            key={`${last.id}:${notice.kind}`}
            className="rounded-card-compact border border-border bg-popover"
            entering={ENTER}
            exiting={LEAVE}
            style={{ width, elevation: 10, boxShadow: '0 8px 24px rgba(0, 0, 0, 0.28)' }}
            testID="generation-notification-banner"
          >
            {notice.kind === 'completed' ? (
              <CompletedNotice notice={notice} onClose={settleGenerationNotice} onOpen={open} />
            ) : (
              <RunningNotice notice={notice} />
            )}
          </Animated.View>
        )}
      </View>
    </Portal>
  );
}

const ROW = 'min-h-18 flex-row items-center gap-2.5 p-3';

type CompletedNoticeProps = { notice: GenerationNotice; onOpen: () => void; onClose: () => void };

function CompletedNotice({ notice: { tasks }, onOpen, onClose }: CompletedNoticeProps) {
  const { _ } = useLingui();
  const task = tasks.at(-1)!;
  const noticeCount = tasks.length;
  const isOne = noticeCount === 1;
  return (
    // Side by side: inside the other one, a screen reader would not find the second button.
    <View className="flex-row items-center gap-2.5 pr-3">
      <Pressable
        accessibilityLabel={
          isOne
            ? _('iJKPNw' /* “{0}” is ready. Open it. */, { 0: task.templateTitle })
            : _('d4eoEQ' /* {noticeCount} works are ready. Open your profile. */, { noticeCount })
        }
        aria-live="polite"
        className={`${ROW} flex-1 pr-0 active:opacity-90`}
        onPress={onOpen}
        role="button"
      >
        <Thumbnail id={task.id} uri={task.resultUrl || task.templateCover} />
        <View className="flex-1">
          <Typography className="text-sm" numberOfLines={2} weight="semibold">
            {isOne
              ? _('0i4PM1' /* Generation completed */)
              : _('I795wj' /* {noticeCount} works are ready */, { noticeCount })}
          </Typography>
          <Typography color="muted" numberOfLines={1} type="body-xs">
            {isOne ? task.templateTitle : _('o3Zy3a' /* See them in your profile */)}
          </Typography>
        </View>
        <Typography className="text-sm text-content-brand" weight="semibold">
          {isOne ? _('CGNMKB' /* View now */) : _('Om2w-F' /* View all */)}
        </Typography>
      </Pressable>
      <Pressable
        accessibilityLabel={_('GS2Ofk' /* Close */)}
        className="size-8 items-center justify-center rounded-full active:opacity-pressed"
        hitSlop={8}
        onPress={onClose}
        role="button"
      >
        <Icon as={XIcon} className="text-muted-foreground" size={18} />
      </Pressable>
    </View>
  );
}

function RunningNotice({ notice: { tasks } }: { notice: GenerationNotice }) {
  const { _ } = useLingui();
  const task = tasks.at(-1)!;
  const noticeCount = tasks.length;
  const isOne = noticeCount === 1;
  const progress = useGalleryTaskProgressPresentation(task.progress);
  const percent = isOne ? progress.percent : null;
  const generating = _('HlL4A0' /* Generating your work */);
  const title = () => {
    if (!isOne) return _('KU3AY9' /* Generating {noticeCount} works */, { noticeCount });
    return percent === null ? generating : progress.stageLabel;
  };
  return (
    <LiveRegion
      accessibilityLabel={
        isOne
          ? _('KyUClz' /* Generating “{0}” */, { 0: task.templateTitle })
          : _('9LoAwY' /* {noticeCount} works are being generated. */, { noticeCount })
      }
      accessibilityValue={
        percent === null
          ? { text: generating }
          : { min: 0, max: 100, now: percent, text: progress.accessibilityValueText }
      }
      accessible
      className={ROW}
      role="progressbar"
    >
      <Thumbnail id={task.id} uri={task.templateCover} />
      <View className="flex-1">
        <Typography className="text-sm" numberOfLines={2} weight="semibold">
          {title()}
        </Typography>
        <Typography color="muted" numberOfLines={1} type="body-xs">
          {isOne
            ? task.templateTitle
            : _('DHSejE' /* Generation will continue in the background */)}
        </Typography>
        {percent !== null && (
          <Progress
            aria-hidden
            className="mt-1.5 h-1"
            testID="generation-notification-progress"
            value={percent}
          />
        )}
      </View>
      {percent === null ? (
        <View className="flex-row items-center gap-1.5">
          <Spinner size="sm" />
          <Typography color="muted" type="body-xs">
            {_('KWDEJH' /* Generating */)}
          </Typography>
        </View>
      ) : (
        <View className="items-end">
          <Typography className="text-sm text-content-brand" weight="semibold">
            {progress.percentLabel}
          </Typography>
          <Typography color="muted" numberOfLines={1} type="body-xs">
            {progress.timingLabel}
          </Typography>
        </View>
      )}
    </LiveRegion>
  );
}

const Thumbnail = ({ id, uri }: { id: string; uri: string | null | undefined }) =>
  uri ? (
    <Image
      accessible={false}
      containerClassName="size-12 rounded-media"
      imageDelivery="thumbnail"
      recyclingKey={`generation-completion:${id}`}
      source={uri}
      testID="generation-notification-image"
    />
  ) : (
    <View className="size-12 items-center justify-center rounded-media bg-muted-surface">
      <Icon as={SparkleIcon} className="text-muted-foreground" size={24} />
    </View>
  );
