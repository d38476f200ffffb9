import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { RailStep } from '@/components/ui/step-rail';
import { Typography } from '@/components/ui/typography';

import type { Withdrawal } from '../schema';
import { useDateTime } from '../wording';

type Step = {
  /** The id of its text. */
  label: string;
  time?: string | null;
  isDone: boolean;
  isActive?: boolean;
  hasFailed?: boolean;
};

/** A status that this version does not know tells only that somebody has asked. */
function stepsOf(withdrawal: Withdrawal): Step[] {
  const { status, createdAt, approvedAt, rejectedAt, completedAt, failedAt } = withdrawal;
  const isRejected = status === 'REJECTED';
  const hasFailed = status === 'FAILED';
  const isPaidOut = status === 'COMPLETED' || hasFailed;
  const steps: Step[] = [
    {
      label: 'CUDuh9' /* Request submitted */,
      time: createdAt,
      isDone: true,
      isActive: status === 'PENDING',
    },
    {
      label: isRejected ? 'HCRuJH' /* Not approved */ : '3LCdaj' /* Approved */,
      time: approvedAt || rejectedAt,
      isDone: isPaidOut || isRejected || status === 'APPROVED',
      isActive: status === 'APPROVED',
      hasFailed: isRejected,
    },
    {
      label: hasFailed ? 'dGB4Jp' /* Payout failed */ : '7C0J7n' /* Payout success */,
      time: completedAt || failedAt,
      isDone: isPaidOut,
      hasFailed,
    },
  ];
  return isRejected ? steps.slice(0, 2) : steps;
}

export function Timeline({ withdrawal }: { withdrawal: Withdrawal }) {
  const steps = stepsOf(withdrawal);
  return (
    <View>
      {steps.map((step, index) => (
        <TimelineStep key={step.label} next={steps[index + 1]} step={step} />
      ))}
    </View>
  );
}

function dotColor({ hasFailed, isDone, isActive }: Step): string {
  if (hasFailed) return 'bg-destructive';
  if (isDone) return 'bg-commerce-earning';
  return isActive ? 'bg-primary' : 'bg-secondary';
}

function labelColor({ hasFailed, isDone, isActive }: Step): string {
  if (hasFailed) return 'text-on-danger-soft';
  if (isActive) return 'text-primary';
  return isDone ? 'text-foreground' : 'text-tertiary-foreground';
}

function TimelineStep({ step, next }: { step: Step; next?: Step }) {
  const { _ } = useLingui();
  const time = useDateTime(step.time);
  return (
    <RailStep
      className={next && 'pb-4'}
      dotClassName={dotColor(step)}
      isLast={!next}
      lineClassName={next?.isDone ? 'bg-commerce-earning/60' : undefined}
    >
      <Typography className={`text-xs ${labelColor(step)}`} weight="bold">
        {_(step.label)}
      </Typography>
      {time !== '' && (
        <Typography className="text-xs" color="muted">
          {time}
        </Typography>
      )}
      {step.isActive && (
        <Typography className="text-xs text-primary">{_('IiWa69' /* Current step */)}</Typography>
      )}
    </RailStep>
  );
}
