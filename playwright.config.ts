import { defineConfig } from '@playwright/test';

import { findChromium } from './scripts/chromium';

const UNWANTED = [
  // Fingers are where a journey puts them, not where the browser expects them next.
  'ResamplingInputEvents',
  'ResamplingScrollEvents',
  // A swipe turns pages, where this browser would go back to the last address.
  'OverscrollHistoryNavigation',
  // For each journey, the browser would load pages of its own for suggestions below its address bar,
  // which take a quarter of the processor time of a start.
  'WebUIOmniboxPopup',
  'WebUIOmniboxAimPopup',
  'WebUIOmniboxFullPopup',
];

export default defineConfig({
  testDir: 'tests',
  testMatch: '*.journey.ts',
  outputDir: 'test-results',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // Generous, because a busy machine is no fault of the app.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: './tests/support/reporter.ts',
  use: {
    actionTimeout: 30_000,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    screenshot: 'only-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--disable-quic',
        '--no-first-run',
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        `--disable-features=${UNWANTED}`,
      ],
    },
  },
});
