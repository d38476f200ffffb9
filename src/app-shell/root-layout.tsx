import '../global.css';

import { Uniwind } from 'uniwind';

import { RootStack } from './root-stack';

// Screens and overlays choose their theme themselves; this is the one around all of them.
Uniwind.setTheme('dark');

export function RootLayout() {
  return <RootStack />;
}
