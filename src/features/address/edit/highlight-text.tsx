import { Typography, type TypographyProps } from '@/components/ui/typography';

type HighlightTextProps = Omit<TypographyProps, 'children'> & { text: string; keyword?: string };

/** Marks the first place where the keyword stands, whatever its letters' case. */
export function HighlightText({ text, keyword = '', ...props }: HighlightTextProps) {
  const start = keyword ? text.toLowerCase().indexOf(keyword.toLowerCase()) : -1;
  if (start < 0) return <Typography {...props}>{text}</Typography>;
  const end = start + keyword.length;
  return (
    <Typography {...props}>
      {text.slice(0, start)}
      <Typography className="text-sm text-primary">{text.slice(start, end)}</Typography>
      {text.slice(end)}
    </Typography>
  );
}
