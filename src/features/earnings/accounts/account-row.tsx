import { useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

import type { PayoutAccount } from '../schema';
import { accountLine, AccountTile, DefaultMark, useAccountName } from './account-look';

type AccountRowProps = {
  account: PayoutAccount;
  onSetDefault: (account: PayoutAccount) => void;
  onDelete: (account: PayoutAccount) => void;
  pendingSetDefault: boolean;
  pendingDelete: boolean;
};

export function AccountRow({
  account,
  onSetDefault,
  onDelete,
  pendingSetDefault,
  pendingDelete,
}: AccountRowProps) {
  const { _ } = useLingui();
  const nameOf = useAccountName();
  const { isDefault, bankBranch, isPublicAccount } = account;
  return (
    <View testID={`payout-account-${account.id}`}>
      <View className="flex-row items-center gap-3 p-panel-inset pb-3">
        <AccountTile account={account} />
        <View className="flex-1 gap-0.5">
          <View className="flex-row items-center gap-2">
            <Typography className="shrink text-sm" numberOfLines={1} weight="bold">
              {nameOf(account)}
            </Typography>
            {isDefault && <DefaultMark />}
          </View>
          <Typography className="text-xs" color="muted" numberOfLines={1}>
            {accountLine(account)}
          </Typography>
          {!!bankBranch && (
            <Typography className="text-xs" color="muted">
              {bankBranch}
              {isPublicAccount && _('C98MHt' /*  · Corporate account */)}
            </Typography>
          )}
        </View>
      </View>
      <View className="mx-4 flex-row items-center border-t border-border/60">
        <ActionButton
          disabled={isDefault}
          icon={CheckCircleIcon}
          label={isDefault ? _('uR1Kms' /* Default account */) : _('kBylJE' /* Set as default */)}
          loading={pendingSetDefault}
          onPress={() => onSetDefault(account)}
        />
        <View className="h-4 w-px bg-border" />
        <ActionButton
          danger
          disabled={isDefault}
          icon={TrashIcon}
          label={_('tGxdbR' /* Delete */)}
          loading={pendingDelete}
          onPress={() => onDelete(account)}
        />
      </View>
    </View>
  );
}

type ActionButtonProps = {
  icon: IconGlyph;
  label: string;
  onPress: () => void;
  disabled: boolean;
  loading: boolean;
  danger?: boolean;
};

function ActionButton({ icon, label, onPress, disabled, loading, danger }: ActionButtonProps) {
  const color = danger ? 'text-on-danger-soft' : 'text-muted-foreground';
  const isInert = disabled || loading;
  return (
    <Pressable
      accessibilityLabel={label}
      aria-busy={loading}
      aria-disabled={isInert}
      className={cn(
        'min-h-12 flex-1 flex-row items-center justify-center gap-1.5 active:opacity-pressed',
        disabled && 'opacity-disabled',
      )}
      disabled={isInert}
      onPress={onPress}
      role="button"
    >
      {loading ? <Spinner size={14} /> : <Icon as={icon} className={color} size={14} />}
      <Typography className={cn('text-xs', color)} weight="medium">
        {label}
      </Typography>
    </Pressable>
  );
}
