import { useLingui } from '@lingui/react';
import { CreditCardIcon } from 'phosphor-react-native/src/icons/CreditCard';
import { View } from 'react-native';

import { AlipayIcon } from '@/components/ui/alipay-icon';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import type { PayoutAccount } from '../schema';

type AccountType = Pick<PayoutAccount, 'accountType'>;
const isAlipay = (account: AccountType | undefined) => account?.accountType === 'ALIPAY';

/** A bank card stands for every account that is not Alipay, and for none. */
export const AccountTile = ({ account }: { account: AccountType | undefined }) => (
  <View
    className={cn(
      'size-10 items-center justify-center rounded-card-tight',
      isAlipay(account) ? 'bg-channel-alipay/12' : 'bg-channel-bank/12',
    )}
  >
    <Icon
      as={isAlipay(account) ? AlipayIcon : CreditCardIcon}
      className={isAlipay(account) ? 'text-channel-alipay' : 'text-channel-bank'}
      size={20}
    />
  </View>
);

export function useAccountName() {
  const { _ } = useLingui();
  return (account: Pick<PayoutAccount, 'accountType' | 'bankName'>): string =>
    isAlipay(account) ? _('j9ysCX' /* Alipay */) : account.bankName || _('Xj1Xrs' /* Bank card */);
}

/** Whose account it is and which, as far as the server shows it. */
export const accountLine = ({
  holderNameMask,
  bankCardNoMask,
}: Pick<PayoutAccount, 'holderNameMask' | 'bankCardNoMask'>): string =>
  [holderNameMask, bankCardNoMask].filter(Boolean).join(' · ');

export function DefaultMark() {
  const { _ } = useLingui();
  return (
    <View className="rounded-badge bg-primary/10 px-1.5 py-0.5">
      <Typography className="text-2xs text-primary" weight="semibold">
        {_('ozxBe2' /* Default */)}
      </Typography>
    </View>
  );
}
