/*
 * Lays out text samples in four state sections: the named types, the raw token styles, long
 * running text and the brand font. The first two are drawn from lists, so a token added to the
 * shared table shows up here by itself, while a new type has to be added to the local list.
 */
import { useBrandFontStyle } from '@/components/ui/brand-font';
import { TYPOGRAPHY_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Without "as const" these would be plain strings, too wide for a prop that takes only certain
 * names.
 */
const TYPES = ['h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'body', 'body-sm', 'body-xs', 'code'] as const;

export function TypographyStates() {
  const brandFontStyle = useBrandFontStyle();
  return (
    <>
      <State name="Types">
        {TYPES.map((type) => (
          <Typography key={type} type={type}>
            {type} 创意 Idea 123
          </Typography>
        ))}
      </State>
      <State name="Size classes">
        {Object.entries(TYPOGRAPHY_TOKENS).map(([key, style]) => (
          <Typography key={key} style={style}>
            {key} 创意 Idea
          </Typography>
        ))}
      </State>
      <State name="Running text">
        <Typography type="body-sm">{LONG_ENGLISH}</Typography>
        <Typography type="body-sm">{LONG_CHINESE}</Typography>
        <Typography color="muted" truncate type="body-sm">
          {LONG_ENGLISH}
        </Typography>
      </State>
      <State name="Brand font, once it has loaded">
        <Typography className="text-4xl" style={brandFontStyle}>
          Parvelo
        </Typography>
      </State>
    </>
  );
}
