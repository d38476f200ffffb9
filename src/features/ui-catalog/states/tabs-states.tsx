/*
 * Shows a set of tabs in two variants, with one trigger and one panel for each name.
 */
import { useState } from 'react';

import { Tabs } from '@/components/ui/tabs';
import { Typography } from '@/components/ui/typography';
import { State } from './state-section';

/**
 * Each name is the key, the value and the label at once, so names must be unique. The one called
 * Disabled is also compared by name to turn its trigger off.
 */
const VALUES = ['Preview', 'Details', 'Disabled'];

export function TabsStates() {
  return (['primary', 'secondary'] as const).map((variant) => (
    <State key={variant} name={variant}>
      <TabSet variant={variant} />
    </State>
  ));
}

function TabSet({ variant }: { variant: 'primary' | 'secondary' }) {
  // Held in each set, so the two variants move apart from each other. The first value must be one
  // of VALUES to match a panel.
  const [value, setValue] = useState('Preview');
  return (
    <Tabs onValueChange={setValue} value={value} variant={variant}>
      <Tabs.List className="w-full">
        <Tabs.Indicator />
        {VALUES.map((name) => (
          <Tabs.Trigger key={name} className="flex-1" disabled={name === 'Disabled'} value={name}>
            <Tabs.Label>{name}</Tabs.Label>
          </Tabs.Trigger>
        ))}
      </Tabs.List>
      {VALUES.map((name) => (
        <Tabs.Content key={name} className="py-3" value={name}>
          <Typography type="body-sm">Panel of {name}</Typography>
        </Tabs.Content>
      ))}
    </Tabs>
  );
}
