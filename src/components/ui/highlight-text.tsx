/*
 * Splits a text around its first match and draws the match as a nested `Text` in the primary
 * colour.
 */
import { Text } from 'react-native';

import { Typography, type TypographyProps } from './typography';

type HighlightTextProps = Omit<TypographyProps, 'children'> & { text: string; keyword?: string };

/** Marks the first place where the keyword stands, whatever its letters' case. */
export function HighlightText({ text, keyword = '', ...props }: HighlightTextProps) {
  // An empty keyword would match at 0, so it counts as not found. "tea" in "Green Tea" gives 6 to
  // 9.
  const start = keyword ? text.toLowerCase().indexOf(keyword.toLowerCase()) : -1;
  if (start < 0) return <Typography {...props}>{text}</Typography>;
  const end = start + keyword.length;
  return (
    <Typography {...props}>
      {text.slice(0, start)}
      <Text className="text-primary">{text.slice(start, end)}</Text>
      {text.slice(end)}
    </Typography>
  );
}
