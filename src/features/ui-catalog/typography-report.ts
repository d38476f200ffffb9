/**
 * Turns raw text layout numbers into rounded metrics and gathers them in a report with a fixed
 * order. Each text yields one metric from its box and its lines, and the metrics are then joined
 * with the environment and the font names. Nothing here keeps state or changes its input.
 */
export type TextBox = { width: number; height: number };

export type TextLine = TextBox & {
  ascender?: number;
  descender?: number;
  capHeight?: number;
  xHeight?: number;
};

export type TypographyMetric = ReturnType<typeof createTypographyMetric>;

export type TypographyEnvironment = {
  platform: string;
  platformVersion: string | number;
  deviceModel: string | null;
  window: TextBox & { scale: number; fontScale: number };
  pixelRatio: number;
  nativeFontScale: number;
  activeFont: { mode: 'system' | 'brand'; family: string | null };
};

/**
 * Both rounding and comparing lines go through this list, so a value not named here is neither
 * reported nor noticed when it changes.
 */
const LINE_VALUES = ['width', 'height', 'ascender', 'descender', 'capHeight', 'xHeight'] as const;

/**
 * Halves go towards positive infinity: 10.125 gives 10.13, but -0.125 gives -0.12.
 */
export const toHundredths = (value: number) => Math.round(value * 100) / 100;
export const toTenThousandths = (value: number) => Math.round(value * 10000) / 10000;

/** What a platform does not report is left out. */
function roundLine(line: TextLine): TextLine {
  const values = LINE_VALUES.flatMap((key) => {
    const value = line[key];
    return value === undefined ? [] : [[key, toHundredths(value)]];
  });
  return Object.fromEntries(values);
}

export function createTypographyMetric(layout: TextBox, lines: TextLine[]) {
  return {
    layoutWidth: toHundredths(layout.width),
    layoutHeight: toHundredths(layout.height),
    lineCount: lines.length,
    measuredWidth: toHundredths(Math.max(0, ...lines.map((line) => line.width))),
    measuredHeight: toHundredths(lines.reduce((sum, line) => sum + line.height, 0)),
    lines: lines.map(roundLine),
  };
}

/** In a fixed order, so that reports from two phones can be compared line by line. */
export function createTypographyDiagnosticReport(
  environment: TypographyEnvironment,
  loadedFonts: string[],
  samples: Record<string, TypographyMetric>,
) {
  // Ids such as "script.en" keep this order as object keys. Keys that look like whole numbers
  // would be moved to the front.
  const sorted = Object.entries(samples).sort(([a], [b]) => a.localeCompare(b));
  return {
    schemaVersion: 2,
    environment,
    loadedFonts: [...loadedFonts].sort((a, b) => a.localeCompare(b)),
    samples: Object.fromEntries(sorted),
  };
}

/** The same line reported again is no news. */
export const hasSameLines = (a: TextLine[], b: TextLine[]) =>
  a.length === b.length &&
  a.every((line, index) => LINE_VALUES.every((key) => line[key] === b[index]?.[key]));
