import { useLingui } from '@lingui/react';
import { PhoneIcon } from 'phosphor-react-native/src/icons/Phone';
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Skeleton } from '@/components/ui/skeleton';
import { RailStep } from '@/components/ui/step-rail';
import { Typography } from '@/components/ui/typography';
import { useAge } from '@/lib/i18n/use-age';

import { ExpandToggle } from '../expand-toggle';
import type { LogisticsTrack } from '../schema';
import { dial } from './dial';
import {
  BADGE_VARIANTS,
  getLogisticsMainStatusTone,
  LOGISTICS_SUB_STATUS_LABEL,
} from './logistics-statuses';
import { formatLogisticsTime, splitAtPhoneNumbers } from './track-text';

const SHOWN_AT_FIRST = 3;

type TrackTimelineProps = { tracks: LogisticsTrack[]; courierName: string; courierPhone: string };

/** The parcel's way, with the latest event first. */
export function TrackTimeline({ tracks, courierName, courierPhone }: TrackTimelineProps) {
  const { _ } = useLingui();
  const [isExpanded, setExpanded] = useState(false);
  const shown = isExpanded ? tracks : tracks.slice(0, SHOWN_AT_FIRST);
  return (
    <Panel>
      <CourierHeader name={courierName} phone={courierPhone} />
      {shown.map((track, index) => (
        <TrackItem
          key={index}
          isFirst={index === 0}
          isLast={index === shown.length - 1}
          track={track}
        />
      ))}
      {tracks.length > SHOWN_AT_FIRST && (
        <ExpandToggle isExpanded={isExpanded} onToggle={() => setExpanded(!isExpanded)}>
          {isExpanded
            ? _('ordHid' /* Hide tracking */)
            : _('gQL7a6' /* Show all {0} updates */, { 0: tracks.length })}
        </ExpandToggle>
      )}
    </Panel>
  );
}

function CourierHeader({ name, phone }: { name: string; phone: string }) {
  const { _ } = useLingui();
  if (!name && !phone) return null;
  const call = () => dial(phone);
  return (
    <View className="mb-4 flex-row flex-wrap items-center gap-2 border-b border-border pb-3">
      <Typography className="text-sm" color="muted">
        {_('ordCou' /* Courier */)}
      </Typography>
      {name !== '' && (
        <Typography className="max-w-full text-sm" numberOfLines={1} weight="medium">
          {name}
        </Typography>
      )}
      {phone !== '' && (
        <>
          <Typography className="text-sm text-primary underline" onPress={call} role="link">
            {phone}
          </Typography>
          <Pressable
            className="ml-auto min-h-8 flex-row items-center gap-1 rounded-full bg-secondary px-3 active:opacity-pressed"
            hitSlop={8}
            onPress={call}
            role="button"
          >
            <Icon as={PhoneIcon} size={12} weight="fill" />
            <Typography className="text-xs" weight="semibold">
              {_('ItTwvg' /* Call */)}
            </Typography>
          </Pressable>
        </>
      )}
    </View>
  );
}

const FIRST_DOTS = {
  success: 'bg-success',
  destructive: 'bg-destructive',
  primary: 'bg-primary',
  muted: 'bg-primary',
};
const OTHER_DOTS = {
  success: 'bg-success/40',
  destructive: 'bg-destructive/40',
  primary: 'bg-muted-foreground/30',
  muted: 'bg-muted-foreground/30',
};

type TrackItemProps = { track: LogisticsTrack; isFirst: boolean; isLast: boolean };

function TrackItem({ track, isFirst, isLast }: TrackItemProps) {
  const { _ } = useLingui();
  const { time, desc, areaName, mainStatus, subStatus } = track;
  const tone = getLogisticsMainStatusTone(mainStatus);
  const label = LOGISTICS_SUB_STATUS_LABEL.get(subStatus);
  const badge = label ? _(label) : subStatus;
  const moment = useAge(() => formatLogisticsTime(time));
  const metaClassName = cn('text-xs opacity-60', !isFirst && 'text-muted-foreground');
  return (
    <RailStep
      className={cn('gap-1.5', !isLast && 'pb-6')}
      dotClassName={isFirst ? `mt-1 size-3 ${FIRST_DOTS[tone]}` : OTHER_DOTS[tone]}
      isLast={isLast}
    >
      <Typography
        className={cn('text-sm-prose', !isFirst && 'text-muted-foreground')}
        weight={isFirst ? 'medium' : 'normal'}
      >
        {splitAtPhoneNumbers(desc).map(({ text, dials }, index) =>
          dials ? (
            <Text
              key={index}
              className="text-primary underline"
              onPress={() => dial(dials)}
              role="link"
            >
              {text}
            </Text>
          ) : (
            text
          ),
        )}
      </Typography>
      <View className="flex-row flex-wrap items-center gap-x-2 gap-y-1">
        {badge !== '' && (
          <Badge className={isFirst ? undefined : 'opacity-70'} variant={BADGE_VARIANTS[tone]}>
            <Badge.Label>{badge}</Badge.Label>
          </Badge>
        )}
        <Typography className={metaClassName}>{moment}</Typography>
        {areaName !== '' && <Typography className={metaClassName}>{areaName}</Typography>}
      </View>
    </RailStep>
  );
}

const SKELETON_ROWS = [
  { remarkWidth: 'w-11/12', hasSecondLine: true, hasZone: true },
  { remarkWidth: 'w-3/4', hasSecondLine: false, hasZone: true },
  { remarkWidth: 'w-2/3', hasSecondLine: false, hasZone: false },
  { remarkWidth: 'w-3/5', hasSecondLine: false, hasZone: true },
];

export function TimelineSkeleton() {
  return (
    <Panel>
      {SKELETON_ROWS.map(({ remarkWidth, hasSecondLine, hasZone }, index) => {
        const isLast = index === SKELETON_ROWS.length - 1;
        return (
          <RailStep
            key={remarkWidth}
            className={cn('gap-2 pt-1', !isLast && 'pb-6')}
            dotClassName={index === 0 ? 'mt-1 size-3 bg-primary/30' : 'bg-muted-foreground/20'}
            isLast={isLast}
          >
            <Skeleton className={`h-4 ${remarkWidth}`} />
            {hasSecondLine && <Skeleton className="h-4 w-3/5" />}
            <View className="flex-row gap-2">
              <Skeleton className="h-3 w-32" />
              {hasZone && <Skeleton className="h-3 w-16" />}
            </View>
          </RailStep>
        );
      })}
    </Panel>
  );
}
