// Two small apps to compare with: "bare" has next to nothing on top of the libraries, "cards" draws
// one long list with the app's own components, and again as plain boxes.
const pages = process.env.BENCH_PAGES;

module.exports = {
  name: 'Bench',
  slug: 'bench',
  android: { package: 'com.parvelo.bench' },
  web: { output: 'single', bundler: 'metro' },
  experiments: { reactCompiler: true },
  plugins: [['expo-router', { root: `./${pages}`, sitemap: false }]],
};
