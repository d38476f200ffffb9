/*
 * Shows a tab strip tied to swipeable pages, and a strip on its own. Both read the same list of
 * tabs. In the tied version the controller stands between strip and pages: a chosen tab becomes a
 * page index, and the page's progress goes back to the strip.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { usePagerController } from '@/components/ui/pager-controller';
import { PagerTabStrip } from '@/components/ui/pager-tab-strip';
import { Typography } from '@/components/ui/typography';
import { PageView } from '@/platform/page-view';

import { State } from './state-section';

const tabs = ['Works', 'Community', 'Latest'].map((label) => ({ value: label, label }));
/**
 * Gives -1 for a value that no tab has.
 */
const indexOf = (value: string) => tabs.findIndex((tab) => tab.value === value);

export function PagerStates() {
  return (
    <>
      <State name="Tabs that follow the pages">
        <Pages />
      </State>
      <State name="Tabs alone, smaller">
        <TabsAlone />
      </State>
    </>
  );
}

function Pages() {
  // Starts at index 1, "Community". The strip marks the intended page, while the line below names
  // the settled one, so the two can differ during a move.
  const pager = usePagerController(tabs.length, 1);
  return (
    <View>
      <PagerTabStrip
        tabs={tabs}
        value={tabs[pager.intentIndex]?.value ?? ''}
        onChange={(value) => pager.selectPage(indexOf(value))}
        pageProgress={pager.pageProgress}
      />
      <PageView {...pager.pageViewProps} style={{ height: 160 }}>
        {tabs.map(({ label }) => (
          <View key={label} className="items-center justify-center bg-muted-surface">
            <Typography weight="semibold">Page of {label}</Typography>
          </View>
        ))}
      </PageView>
      <Typography color="muted" type="body-xs">
        Rests on {tabs[pager.settledIndex]?.label}
      </Typography>
    </View>
  );
}

function TabsAlone() {
  const [value, setValue] = useState('Works');
  return <PagerTabStrip emphasis="section" onChange={setValue} tabs={tabs} value={value} />;
}
