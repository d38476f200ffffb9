/*
 * Renders a string as a bold title with the heading role.
 */
import { Typography } from '@/components/ui/typography';

export const SectionTitle = ({ children }: { children: string }) => (
  <Typography role="heading" weight="bold">
    {children}
  </Typography>
);
