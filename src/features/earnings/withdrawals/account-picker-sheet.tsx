import { useLingui } from '@lingui/react';
import { CreditCardIcon } from 'phosphor-react-native/src/icons/CreditCard';
import { PlusCircleIcon } from 'phosphor-react-native/src/icons/PlusCircle';
import { Pressable, View } from 'react-native';

import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { ChoiceRow } from '@/components/ui/choice-row';
import { Icon } from '@/components/ui/icon';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';

import { accountLine, AccountTile, DefaultMark, useAccountName } from '../accounts/account-look';
import type { PayoutAccount } from '../schema';

type AccountPickerSheetProps = {
  visible: boolean;
  onClose: () => void;
  onDismissed: () => void;
  accounts: readonly PayoutAccount[];
  selectedId: string | null;
  onSelect: (account: PayoutAccount) => void;
  onAddAccount: () => void;
};

/** Where the money is to go. */
export function AccountPickerSheet({
  visible,
  onClose,
  onDismissed,
  accounts,
  selectedId,
  onSelect,
  onAddAccount,
}: AccountPickerSheetProps) {
  const { _ } = useLingui();
  const nameOf = useAccountName();
  const title = _('aUg2bi' /* Choose a payout account */);
  return (
    <BottomSheet
      accessibilityLabel={title}
      maxContentHeight={500}
      onClose={onClose}
      onDismissed={onDismissed}
      visible={visible}
    >
      <SheetHeader align="center" title={title} />
      <BottomSheetScrollView contentContainerClassName="gap-2 px-panel-inset pb-4">
        {accounts.length === 0 && (
          <View className="items-center gap-2 py-6">
            <Icon as={CreditCardIcon} className="text-tertiary-foreground" size={40} />
            <Typography className="text-sm" color="muted">
              {_('49XvGq' /* No accounts available */)}
            </Typography>
          </View>
        )}
        <View accessibilityLabel={title} className="gap-2" role="radiogroup">
          {accounts.map((account) => (
            <ChoiceRow
              key={account.id}
              description={accountLine(account)}
              label={nameOf(account)}
              leading={<AccountTile account={account} />}
              look="card"
              mark="tick"
              onPress={() => onSelect(account)}
              selected={account.id === selectedId}
            >
              {account.isDefault && <DefaultMark />}
            </ChoiceRow>
          ))}
        </View>
        <Pressable
          className="min-h-13 flex-row items-center justify-center gap-2 rounded-card-compact border border-dashed border-border active:opacity-pressed"
          onPress={onAddAccount}
          role="button"
        >
          <Icon as={PlusCircleIcon} className="text-content-brand" size={18} />
          <Typography className="text-sm text-content-brand" weight="semibold">
            {_('B_6zk7' /* Add payout method */)}
          </Typography>
        </Pressable>
      </BottomSheetScrollView>
    </BottomSheet>
  );
}
