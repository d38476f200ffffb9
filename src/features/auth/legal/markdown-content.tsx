/*
 * Draws the blocks of a legal text and follows its links. parseMarkdown cuts the content into
 * blocks, BlockView picks the look of each, and Inline splits the text within them into pieces. A
 * press on a link travels back up through onLink to `follow`, which opens another document,
 * scrolls to a heading or hands a web address to the platform. Scrolling rests on positions that
 * the headings report on layout, so such a link works only once its heading has been laid out.
 */
import type { Href } from 'expo-router';
import { type RefObject, useMemo, useRef } from 'react';
import { type ScrollView, Text, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Separator } from '@/components/ui/separator';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { openUrl } from '@/platform/open-url';

import { type Block, parseInline, parseMarkdown } from './markdown';

const GAP_ABOVE_ANCHOR = 8;
const LEGAL_SCHEME = 'legal://';

type MarkdownContentProps = {
  content: string;
  /** The scroll view around the text, for links to its headings. */
  scrollRef: RefObject<ScrollView | null>;
  resolveLegalHref: (slug: string) => Href;
};

export function MarkdownContent({ content, scrollRef, resolveLegalHref }: MarkdownContentProps) {
  const navigation = useGuardedNavigation();
  // Layout and presses do not parse the text again; only new content does.
  const blocks = useMemo(() => parseMarkdown(content), [content]);
  // Positions are kept in refs because a new one changes nothing that is drawn. `top` is where
  // this text starts inside its parent, and each anchor is where a heading starts inside this
  // text.
  const top = useRef(0);
  const anchors = useRef(new Map<string, number>());

  const follow = (target: string) => {
    if (target.startsWith(LEGAL_SCHEME)) {
      navigation.push(resolveLegalHref(target.slice(LEGAL_SCHEME.length)));
    } else if (target.startsWith('#')) {
      const offset = anchors.current.get(target.slice(1));
      if (offset === undefined) return;
      // The two positions add up because each is measured from its own parent: a text at 120 with
      // a heading at 640 scrolls to 120 + 640 - 8 = 752. This holds as long as the parent of the
      // text starts at the top of the scrolled content.
      scrollRef.current?.scrollTo({ y: top.current + offset - GAP_ABOVE_ANCHOR, animated: true });
    } else if (/^https?:\/\//.test(target)) {
      // Without an app for it, the link does nothing.
      void openUrl(target).catch(() => {});
    }
  };
  return (
    <View
      onLayout={({ nativeEvent }) => {
        top.current = nativeEvent.layout.y;
      }}
    >
      {blocks.map((block, index) => (
        <BlockView
          key={index}
          block={block}
          onHeadingLayout={(anchor, y) => anchors.current.set(anchor, y)}
          onLink={follow}
        />
      ))}
    </View>
  );
}

/**
 * Indexed by level - 1, so "##" takes the second entry. The parser lets four levels through; a
 * fifth there would need an entry here.
 */
const HEADING_CLASS_NAMES = [
  'mt-6 mb-2 text-lg font-bold',
  'mt-6 mb-2 text-base font-bold',
  'mt-4 mb-1 text-sm font-semibold',
  'mt-3 mb-1 text-xs font-semibold',
];
const BODY_CLASS_NAME = 'text-sm-prose text-muted-foreground';

type LinkHandler = { onLink: (target: string) => void };
type BlockViewProps = LinkHandler & {
  block: Block;
  /**
   * The anchor is the key of the stored position, so of two headings with the same anchor the one
   * that reports last is found.
   */
  onHeadingLayout: (anchor: string, y: number) => void;
};

function BlockView({ block, onHeadingLayout, onLink }: BlockViewProps) {
  switch (block.type) {
    case 'divider':
      return <Separator className="my-5" />;
    // This View has to stay a direct child of the one around all blocks, since `y` counts from the
    // parent. A layer between them would send links to the wrong place.
    case 'heading':
      return (
        <View onLayout={({ nativeEvent }) => onHeadingLayout(block.anchor, nativeEvent.layout.y)}>
          <Typography
            className={cn('text-foreground', HEADING_CLASS_NAMES[block.level - 1])}
            role="heading"
          >
            <Inline onLink={onLink} text={block.text} />
          </Typography>
        </View>
      );
    case 'quote':
      return (
        <View className="my-3 border-l-2 border-primary pl-3">
          <Typography className={cn(BODY_CLASS_NAME, 'italic')}>
            <Inline onLink={onLink} text={block.text} />
          </Typography>
        </View>
      );
    case 'table':
      return <Table header={block.header} onLink={onLink} rows={block.rows} />;
    // The marker has a column of its own, so the further lines of a long item stay beside it. A
    // marker of 3 is drawn as "3.".
    case 'item':
      return (
        <View className="mt-1.5 flex-row">
          <Typography className={cn(BODY_CLASS_NAME, 'min-w-6')}>
            {block.marker === 'bullet' ? '  •  ' : `${block.marker}.`}
          </Typography>
          <Typography className={cn(BODY_CLASS_NAME, 'flex-1')}>
            <Inline onLink={onLink} text={block.text} />
          </Typography>
        </View>
      );
    case 'paragraph':
      return (
        <Typography className={cn(BODY_CLASS_NAME, 'mt-2')}>
          <Inline onLink={onLink} text={block.text} />
        </Typography>
      );
  }
}

type TableProps = LinkHandler & { header: string[]; rows: string[][] };

/**
 * Row 0 is the header and stands out by its background, so lines between rows start at row 2: a
 * header with two rows gets one line.
 */
function Table({ header, rows, onLink }: TableProps) {
  return (
    <View className="my-3 overflow-hidden rounded-card-tight border border-border">
      {[header, ...rows].map((cells, row) => (
        <View
          key={row}
          className={cn(
            'flex-row gap-3 px-3 py-2.5',
            row === 0 && 'bg-muted-surface',
            row > 1 && 'border-t border-border',
          )}
        >
          {cells.map((cell, column) => (
            <Typography
              key={column}
              className={cn(
                'flex-1 text-xs',
                row === 0 ? 'font-semibold text-foreground' : 'text-muted-foreground',
              )}
            >
              <Inline onLink={onLink} text={cell} />
            </Typography>
          ))}
        </View>
      ))}
    </View>
  );
}

/** The pieces of a text, inside the text that sets their size. */
function Inline({ text, onLink }: LinkHandler & { text: string }) {
  // Plain text stays a bare string, which needs no key. The index is enough as key for the others,
  // as they hold no state.
  return parseInline(text).map((piece, index) => {
    switch (piece.type) {
      case 'text':
        return piece.text;
      case 'link':
        return (
          <Text
            key={index}
            className="text-link underline"
            onPress={() => onLink(piece.target)}
            role="link"
          >
            {piece.text}
          </Text>
        );
      // Bold, italic and code end here. A new type of piece without its own case needs an entry in
      // INLINE_CLASS_NAMES.
      default:
        return (
          <Text key={index} className={INLINE_CLASS_NAMES[piece.type]}>
            {piece.text}
          </Text>
        );
    }
  });
}

const INLINE_CLASS_NAMES = {
  bold: 'font-semibold text-foreground',
  italic: 'text-muted-foreground italic',
  code: 'font-mono text-primary/85',
};
