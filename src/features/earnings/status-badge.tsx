import { useLingui } from '@lingui/react';

import { Badge, type BadgeProps } from '@/components/ui/badge';
import { cn } from '@/components/ui/class-names';

import {
  EARNING_STATUS_LABEL,
  KYC_STATUS_LABEL,
  UNKNOWN_EARNING_STATUS_LABEL,
  WITHDRAW_STATUS_LABEL,
} from './labels';

const VARIANTS = {
  primary: 'brand',
  success: 'success',
  warning: 'warning',
  danger: 'danger',
  muted: 'secondary',
} as const satisfies Record<string, BadgeProps['variant']>;
export type Tone = keyof typeof VARIANTS;

type Tones = Partial<Record<string, Tone>>;
const EARNING_TONES: Tones = {
  PENDING_SETTLEMENT: 'warning',
  SETTLED: 'success',
  REVERSED: 'danger',
  FROZEN: 'muted',
};
const KYC_TONES: Tones = {
  NONE: 'muted',
  PENDING: 'warning',
  VERIFIED: 'success',
  FAILED: 'danger',
};
const WITHDRAW_TONES: Tones = {
  PENDING: 'warning',
  APPROVED: 'primary',
  COMPLETED: 'success',
  REJECTED: 'danger',
  FAILED: 'danger',
};

export const earningTone = (status: string): Tone => EARNING_TONES[status] ?? 'muted';
export const kycTone = (status: string): Tone | undefined => KYC_TONES[status];
export const withdrawTone = (status: string): Tone | undefined => WITHDRAW_TONES[status];

type StatusBadgeProps = { tone?: Tone; label: string; size?: 'sm' | 'md' };

/** As wide as its words. The row around it is what a screen reader reads. */
export const StatusBadge = ({ tone = 'muted', label, size = 'sm' }: StatusBadgeProps) => (
  <Badge className={cn('shrink-0 self-center', size !== 'sm' && 'px-2.5')} variant={VARIANTS[tone]}>
    <Badge.Label className="text-xs font-bold">{label}</Badge.Label>
  </Badge>
);

export function EarningStatusBadge({ status }: { status: string }) {
  const { _ } = useLingui();
  const label = EARNING_STATUS_LABEL[status] ?? UNKNOWN_EARNING_STATUS_LABEL;
  return <StatusBadge label={_(label)} tone={earningTone(status)} />;
}

/** @later */
export function KycStatusBadge({ status }: { status: string }) {
  const { _ } = useLingui();
  const label = KYC_STATUS_LABEL[status] ?? UNKNOWN_EARNING_STATUS_LABEL;
  return <StatusBadge label={_(label)} tone={kycTone(status)} />;
}

export function WithdrawStatusBadge({ status }: { status: string }) {
  const { _ } = useLingui();
  const label = WITHDRAW_STATUS_LABEL[status] ?? UNKNOWN_EARNING_STATUS_LABEL;
  return <StatusBadge label={_(label)} tone={withdrawTone(status)} />;
}
