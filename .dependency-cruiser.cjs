/** Which way imports point: from the top of this list down, never up and never in a circle. */
const LAYERS = [
  'routes',
  'src/app-shell',
  'src/features',
  'src/navigation',
  'src/data',
  'src/components',
  'src/lib',
  'src/platform',
];
const within = (folder) => `^${folder}/`;

module.exports = {
  forbidden: [
    { name: 'no-circles', severity: 'error', from: {}, to: { circular: true } },
    {
      name: 'no-circles-between-features',
      severity: 'error',
      scope: 'folder',
      from: { path: '^src/features/[^/]+$' },
      to: { path: '^src/features/[^/]+$', circular: true },
    },
    ...LAYERS.slice(1).map((folder, index) => ({
      name: `${folder} imports nothing above it`,
      severity: 'error',
      from: { path: within(folder) },
      to: { path: LAYERS.slice(0, index + 1).map(within) },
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
