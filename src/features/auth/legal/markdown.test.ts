/*
 * Checks parseMarkdown and parseInline on tables of small texts. The result is first flattened
 * into one string for each block or piece, and the lists of strings are compared, so order and
 * number count as well as content. The block cases cover where a count, a quote or a table ends;
 * the inline ones cover marks that stand inside others or stay open.
 */
import { type Block, parseInline, parseMarkdown } from './markdown';

/** One line for each block, so that the cases can be read. */
const outline = (block: Block) => {
  switch (block.type) {
    case 'divider':
      return 'divider';
    case 'heading':
      return `h${block.level} ${block.anchor}`;
    case 'table':
      // Commas part the cells and slashes the rows: header A, B with the rows "1, empty" and "3"
      // gives "table A,B / 1, / 3", where the comma after 1 stands for the empty cell.
      return `table ${[block.header, ...block.rows].map((cells) => cells.join()).join(' / ')}`;
    case 'item':
      return `${block.marker} ${block.text}`;
    // Quotes and paragraphs come here. A quote over several lines keeps its line breaks in the
    // string.
    default:
      return `${block.type} ${block.text}`;
  }
};

test.each([
  ['numbers count from the last break', '1. a\n2. b\n\n5. c', ['1 a', '2 b', '1 c']],
  ['repeated numbers count on', '1. a\n1. b', ['1 a', '2 b']],
  [
    'dividers, headings, quotes and tables do not break the count',
    '1. a\n---\n# H\n> q\n|x|\n1. b\n- c\n1. d\ntext\n1. e',
    [
      '1 a',
      'divider',
      'h1 h',
      'quote q',
      'table x',
      '2 b',
      'bullet c',
      '1 d',
      'paragraph text',
    ].concat('1 e'),
  ],
  [
    'headings have one to four marks',
    '### T\n##### T\n # T\n#T',
    ['h3 t', 'paragraph ##### T', 'paragraph  # T', 'paragraph #T'],
  ],
  ['anchors leave the marks out', '## 2. **Data**  we [collect](#x)', ['h2 2.-data-we-collect']],
  [
    'dividers may be of any mark',
    '---\n*****\n___\n--\n-*-',
    ['divider', 'divider', 'divider', 'paragraph --', 'paragraph -*-'],
  ],
  ['a quote goes over several lines', '> a\n  > b\nc', ['quote a\nb', 'paragraph c']],
  ['a table drops its separator', '| A | B |\n|:--|---|\n| 1 | |\n| 3 |', ['table A,B / 1, / 3']],
  ['a table without cells is none', '|---|\n|:-:|', []],
  ['lines may end as on Windows', '# T\r\n\r\n- a\r\n1. b\r\n', ['h1 t', 'bullet a', '1 b']],
])('%s', (_case, content, expected) => {
  expect(parseMarkdown(content).map(outline)).toEqual(expected);
});

test.each([
  ['a **b** *c* `*d*`', ['text:a ', 'bold:b', 'text: ', 'italic:c', 'text: ', 'code:*d*']],
  ['[**x**](legal://privacy-policy).', ['link:**x**', 'text:.']],
  ['an **open pair', ['text:an **open pair']],
  ['', []],
])('"%s" is drawn in pieces', (text, expected) => {
  // Of a link, the label is compared and the target is not.
  expect(parseInline(text).map((piece) => `${piece.type}:${piece.text}`)).toEqual(expected);
});
