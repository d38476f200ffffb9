import { Typography } from '@/components/ui/typography';

/** How much of a limit has been used. */
export const Counter = ({ count, limit }: { count: number; limit: number }) => (
  <Typography className="text-xs text-muted-foreground">{`${count}/${limit}`}</Typography>
);
