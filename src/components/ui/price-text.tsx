import { Text } from 'react-native';

import { formatAmount } from '@/lib/money';

import { cn } from './class-names';
import { Typography, type TypographyProps } from './typography';

const SIZES = {
  sm: { amount: 'text-sm', rest: 'text-xs' },
  md: { amount: 'text-lg', rest: 'text-xs' },
  lg: { amount: 'text-2xl', rest: 'text-sm' },
  xl: { amount: 'text-3xl', rest: 'text-base' },
} as const;

export type PriceTextProps = Omit<TypographyProps, 'children' | 'type' | 'color'> & {
  /** Without the currency. Numbers get two decimals, texts stay as they are: "99", "1,280.00". */
  amount: string | number;
  /** Before the currency, for money that comes or goes. */
  sign?: '+' | '-' | '';
  /** What it cost before, struck through. It gives way first when there is no room for both. */
  originalAmount?: string | number | null;
  size?: keyof typeof SIZES;
  /** Draws the decimals as small as the currency. */
  smallDecimals?: boolean;
};

/** What follows is drawn as small as the currency, such as the last word of "99起". */
const FIGURES = /^[\d.,]+/;
const WHOLE_YUAN = /^[\d,]+/;

const textOf = (amount: string | number) =>
  typeof amount === 'number' ? formatAmount(amount) : amount;

/** An amount in yuan, in one line of text. Classes change its colour. */
export function PriceText({
  amount: value,
  sign = '',
  originalAmount,
  size = 'md',
  smallDecimals = false,
  weight = 'bold',
  className,
  ...props
}: PriceTextProps) {
  const { rest } = SIZES[size];
  const amount = textOf(value);
  const large = (smallDecimals ? WHOLE_YUAN : FIGURES).exec(amount)?.[0] ?? amount;
  return (
    <Typography
      className={cn('shrink-0 text-commerce-price', SIZES[size].amount, className)}
      numberOfLines={1}
      weight={weight}
      {...props}
    >
      <Text className={rest}>{sign}¥</Text>
      {large}
      {large !== amount && <Text className={rest}>{amount.slice(large.length)}</Text>}
      {!!originalAmount && (
        <>
          <Text className={rest}>{'\u2002'}</Text>
          <Text className={cn('font-normal text-muted-foreground line-through', rest)}>
            ¥{textOf(originalAmount)}
          </Text>
        </>
      )}
    </Typography>
  );
}
