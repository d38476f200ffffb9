import { PriceText, type PriceTextProps } from '@/components/ui/price-text';

import { fmtMoney, fmtMoneyWithComma, moneySign, signedAmountPrefix } from './money';

type MoneyProps = Pick<PriceTextProps, 'size' | 'adjustsFontSizeToFit'> & {
  value: string | null | undefined;
  withComma?: boolean;
  /** Also for amounts below zero, which are red without it. */
  colorClassName?: string;
  /** Shows that an amount came in, as "+". */
  signed?: boolean;
};

/** An amount of the wallet, as the server writes it. */
export function Money({ value, withComma = false, colorClassName, signed, ...props }: MoneyProps) {
  const sign = signedAmountPrefix(value);
  const shownSign = sign === '+' && !signed ? '' : sign;
  const ownColor = moneySign(value) < 0 ? 'text-destructive' : 'text-foreground';
  const withoutSign = (text: string) => text.replace('-', '');
  return (
    <PriceText
      accessibilityLabel={`${shownSign}¥${withoutSign(fmtMoney(value))}`}
      amount={withoutSign(withComma ? fmtMoneyWithComma(value) : fmtMoney(value))}
      className={colorClassName ?? ownColor}
      sign={shownSign}
      smallDecimals
      {...props}
    />
  );
}
