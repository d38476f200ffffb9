/*
 * Checks the pure functions behind the typography report with made-up numbers, without rendering
 * anything. One test covers the sums and the rounding, the other the order of the output.
 */
import { createTypographyDiagnosticReport, createTypographyMetric } from './typography-report';

test('a metric sums up its lines, rounds halves upwards and leaves out what is missing', () => {
  // 10.125 becomes 1012.5 hundredths and rounds to 10.13, while -0.125 becomes -12.5 and rounds up
  // to -0.12.
  const lines = [
    { width: 10.125, height: 20, ascender: 15, descender: -0.125, xHeight: undefined },
    { width: 8, height: 20.333 },
  ];
  expect(createTypographyMetric({ width: 100.004, height: 40.336 }, lines)).toEqual({
    layoutWidth: 100,
    layoutHeight: 40.34,
    lineCount: 2,
    measuredWidth: 10.13,
    measuredHeight: 40.33,
    lines: [
      { width: 10.13, height: 20, ascender: 15, descender: -0.12 },
      { width: 8, height: 20.33 },
    ],
  });
  // Without lines the widest width has to be 0, not the -Infinity of an empty maximum.
  expect(createTypographyMetric({ width: 0, height: 0 }, [])).toMatchObject({ measuredWidth: 0 });
});

test('reports from two phones list fonts and samples in one order', () => {
  const metric = createTypographyMetric({ width: 1, height: 1 }, []);
  const fonts = ['Zeta', 'alpha'];
  const samples = { 'weight.black': metric, 'semantic.body': metric, 'script.en': metric };
  // An empty object will do, as the environment is passed on unread.
  const environment = {} as Parameters<typeof createTypographyDiagnosticReport>[0];
  const report = createTypographyDiagnosticReport(environment, fonts, samples);
  expect(report.loadedFonts).toEqual(['alpha', 'Zeta']);
  expect(Object.keys(report.samples)).toEqual(['script.en', 'semantic.body', 'weight.black']);
  // Sorting must work on a copy and leave the caller's list as it was.
  expect(fonts).toEqual(['Zeta', 'alpha']);
});
