/** Which way imports point: from the top of this list down, never up and never in a circle. */
const LAYERS = [
  ['routes', '^routes/'],
  ['app shell', '^src/app-shell/'],
  ['features', '^src/features/'],
  ['navigation', '^src/navigation/'],
  ['data', '^src/data/'],
  ['components', '^src/components/'],
  ['core services', '^src/lib/'],
  ['platform', '^src/platform/'],
];

module.exports = {
  forbidden: [
    { name: 'no-circles', severity: 'error', from: {}, to: { circular: true } },
    ...LAYERS.slice(1).map(([name, path], index) => ({
      name: `${name}-imports-nothing-above`,
      severity: 'error',
      from: { path },
      to: { path: LAYERS.slice(0, index + 1).map(([, above]) => above) },
    })),
    {
      name: 'parts-belong-to-the-kit',
      severity: 'error',
      from: { pathNot: '^src/components/ui/' },
      to: { path: '^src/components/ui/parts/' },
    },
    {
      name: 'nothing-imports-tests-or-tools',
      severity: 'error',
      from: { path: '^(src|routes)/' },
      to: { path: '^(backend|tests|scripts)/' },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    // Unit tests run the stand-in backend beside the module that they test.
    exclude: { path: '\\.test\\.tsx?$' },
    tsConfig: { fileName: 'tsconfig.json' },
    tsPreCompilationDeps: true,
    enhancedResolveOptions: { extensions: ['.ts', '.tsx', '.js'] },
  },
};
