import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { MoonIcon } from 'phosphor-react-native/src/icons/Moon';
import { SunIcon } from 'phosphor-react-native/src/icons/Sun';
import { type ComponentType, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Alert, AlertDescription, AlertTitle } from '@/components/ui/alert';
import { Badge } from '@/components/ui/badge';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { ScreenTheme, type ThemeName } from '@/components/ui/screen-theme';
import { Typography } from '@/components/ui/typography';

import { ButtonSection, PillActionSection } from './action-sections';
import { CardSection } from './card-section';
import { CatalogSection } from './catalog-section';
import { FeedbackSection } from './feedback-section';
import { FieldSection } from './field-section';
import { FoundationSection } from './foundation-section';
import { OverlaySection } from './overlay-section';
import { SelectionSection } from './selection-section';
import { StateSection, type StateSectionEntry } from './states/state-section';
import { STATE_SECTIONS } from './states/state-sections';
import { TextSection } from './text-section';
import { TypographyDiagnosticsPanel } from './typography-diagnostics';

type Section = { index: string; title: string; description: string; Content: ComponentType };

const SECTIONS: Section[] = [
  {
    index: '00',
    title: 'mbEQ7i' /* Typography diagnostics */,
    description: 'oda1B7' /* How text really renders on this device */,
    Content: TypographyDiagnosticsPanel,
  },
  {
    index: '01',
    title: '9LzWtP' /* Foundation Tokens */,
    description: 'LvskLh' /* Colors and corner radii */,
    Content: FoundationSection,
  },
  {
    index: '02',
    title: 'dijFg7' /* Text and badges */,
    description: 'PO9khE' /* Headings, body and status badges */,
    Content: TextSection,
  },
  {
    index: '03',
    title: 'twpjeL' /* Pill actions */,
    description: 'uImblZ' /* The next step in empty and error states */,
    Content: PillActionSection,
  },
  {
    index: '03',
    title: 'Jv7Hgv' /* Buttons */,
    description: 'OE1FO0' /* Variants, sizes and states */,
    Content: ButtonSection,
  },
  {
    index: '04',
    title: 'iPNEuD' /* Fields */,
    description: 'gOocB4' /* One line, many lines and a select */,
    Content: FieldSection,
  },
  {
    index: '05',
    title: 'RSY0Ka' /* Selection controls */,
    description: 'zhow6B' /* Checkboxes, switches, radios and tabs */,
    Content: SelectionSection,
  },
  {
    index: '06',
    title: 'nn7w1-' /* Feedback */,
    description: 'TV_1QQ' /* Progress, waiting and alerts */,
    Content: FeedbackSection,
  },
  {
    index: '07',
    title: 'BW5KgV' /* Cards & Lists */,
    description: 'Hqqmnk' /* Keeps related things together */,
    Content: CardSection,
  },
  {
    index: '08',
    title: 'ReJ4aF' /* Overlays */,
    description: 'jvtaGP' /* Toasts, alerts and dialogs */,
    Content: OverlaySection,
  },
];

type UiCatalogScreenProps = {
  /** What features want to look at in development: their sheets and drawings. */
  furtherSections?: StateSectionEntry[];
};

/** All of the design system on one page, for those who build with it. */
export function UiCatalogScreen({ furtherSections = [] }: UiCatalogScreenProps) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const [theme, setTheme] = useState<ThemeName>('light');
  return (
    <ScreenTheme syncChrome theme={theme}>
      <View className="flex-1 bg-background" style={{ paddingTop: insets.top }}>
        <CatalogHeader />
        <ScrollView
          contentContainerClassName="gap-7 px-4 pt-4"
          contentContainerStyle={{ paddingBottom: insets.bottom + 40 }}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
        >
          <Alert>
            <AlertTitle>{_('9rVIg0' /* Development Only */)}</AlertTitle>
            <AlertDescription>
              {_('palYRL' /* This page is for checking components. It saves nothing. */)}
            </AlertDescription>
          </Alert>
          <ThemeCard onChange={setTheme} theme={theme} />
          <Sections />
          <View className="gap-3">
            {[...STATE_SECTIONS, ...furtherSections].map((section) => (
              <StateSection key={section.title} {...section} />
            ))}
          </View>
          <View className="items-center gap-1">
            <Typography align="center" color="muted" type="body-xs" weight="semibold">
              {_('G1uXgM' /* Built on … */)}
            </Typography>
            <Typography align="center" className="text-muted-foreground/60" type="body-xs">
              {_('LSzWmM' /* Every component in every state */)}
            </Typography>
          </View>
        </ScrollView>
      </View>
    </ScreenTheme>
  );
}

function CatalogHeader() {
  const { _ } = useLingui();
  const router = useRouter();
  return (
    <View className="flex-row items-center gap-3 border-b border-border px-4 py-3">
      <Pressable
        accessibilityLabel={_('SmBcVU' /* Back */)}
        className="size-10 items-center justify-center rounded-full bg-card active:bg-surface-pressed"
        hitSlop={8}
        onPress={() => router.back()}
        role="button"
      >
        <Icon as={CaretLeftIcon} className="text-foreground" size={22} weight="regular" />
      </Pressable>
      <View className="flex-1">
        <Typography className="text-xl font-black tracking-tight" role="heading">
          {_('RAQYGH' /* UI catalog */)}
        </Typography>
        <Typography color="muted" type="body-xs">
          {_('qs6h3W' /* Colors, text and components on one screen */)}
        </Typography>
      </View>
      <Badge className="self-center" variant="outline">
        <Badge.Label>DEV</Badge.Label>
      </Badge>
    </View>
  );
}

type ThemeCardProps = { theme: ThemeName; onChange: (theme: ThemeName) => void };

function ThemeCard({ theme, onChange }: ThemeCardProps) {
  const { _ } = useLingui();
  const names = { light: _('zlIdoj' /* Light */), dark: _('zvy4g4' /* Dark */) };
  return (
    <Panel className="gap-4">
      <View className="flex-row items-start gap-3">
        <View className="flex-1">
          <Typography type="body-sm" weight="bold">
            {_('FExpjJ' /* Preview Theme */)}
          </Typography>
          <Typography color="muted" type="body-xs">
            {_('59EQZo' /* The page and system bars update together when switched */)}
          </Typography>
        </View>
        <Badge variant="secondary">
          <Badge.Label>{names[theme]}</Badge.Label>
        </Badge>
      </View>
      <View className="flex-row gap-2">
        <Button
          accessibilityLabel={_('_9cAff' /* Switch to the light theme */)}
          className="flex-1"
          onPress={() => onChange('light')}
          size="sm"
          variant={theme === 'light' ? 'default' : 'secondary'}
        >
          <Icon as={SunIcon} size={17} weight="regular" />
          <Button.Label>{names.light}</Button.Label>
        </Button>
        <Button
          accessibilityLabel={_('Hbo2nj' /* Switch to the dark theme */)}
          className="flex-1"
          onPress={() => onChange('dark')}
          size="sm"
          variant={theme === 'dark' ? 'default' : 'secondary'}
        >
          <Icon as={MoonIcon} size={17} weight="regular" />
          <Button.Label>{names.dark}</Button.Label>
        </Button>
      </View>
    </Panel>
  );
}

function Sections() {
  const { _ } = useLingui();
  return SECTIONS.map(({ index, title, description, Content }) => (
    <CatalogSection key={title} description={_(description)} index={index} title={_(title)}>
      <Content />
    </CatalogSection>
  ));
}
