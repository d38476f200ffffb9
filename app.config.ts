import type { ExpoConfig } from 'expo/config';

const config: ExpoConfig = {
  name: 'Parvelo',
  slug: 'parvelo',
  scheme: 'parvelo',
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  android: { package: 'com.parvelo.app' },
  web: { output: 'single', bundler: 'metro' },
  plugins: [
    ['expo-router', { root: './routes', sitemap: false }],
    'expo-secure-store',
    'expo-localization',
    'expo-font',
    'expo-web-browser',
  ],
};

export default config;
