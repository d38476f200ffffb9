import { Typography } from '@/components/ui/typography';

/** How many of a product were ordered. */
export const QuantityText = ({ children: quantity }: { children: number }) => (
  <Typography className="text-sm" color="muted">
    x{quantity}
  </Typography>
);
