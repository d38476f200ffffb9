/*
 * Renders fixed text samples in the system or the brand font and collects what the native text
 * layout reports about them. Each sample sends its box and its lines in separate events to the
 * panel, which keeps them by sample id and hands them back down for display. Changing the font
 * clears that store, since old numbers belong to the other font. The copy button turns the
 * complete measurements, the device values and the loaded fonts into a JSON report on the
 * clipboard.
 */
import { useLingui } from '@lingui/react';
import { modelName } from 'expo-device';
import { getLoadedFonts } from 'expo-font';
import { type ReactNode, useState } from 'react';
import { PixelRatio, Platform, type TextStyle, useWindowDimensions, View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { BRAND_FONT_FAMILY, useBrandFontStyle } from '@/components/ui/brand-font';
import { Button } from '@/components/ui/button';
import { Separator } from '@/components/ui/separator';
import { showError, showToast } from '@/components/ui/toast';
import { Typography, type TypographyProps } from '@/components/ui/typography';
import { getLogger } from '@/lib/logger';
import { writeClipboard } from '@/platform/clipboard';

import {
  createTypographyDiagnosticReport,
  createTypographyMetric,
  hasSameLines,
  type TextBox,
  type TextLine,
  toHundredths,
  toTenThousandths,
  type TypographyEnvironment,
} from './typography-report';

type SampleDefinition = {
  /**
   * Key of the measurement and of the report entry, so it must be unique across all groups. Two
   * samples with one id would overwrite each other's numbers.
   */
  id: string;
  /** A message id, or a text that stays as it is in every language. */
  label: string;
  text: string;
  /**
   * When left out, the text component falls back to its own default, as for the script and weight
   * samples.
   */
  type?: TypographyProps['type'];
  weightClassName?: string;
};

/**
 * U+FE0F asks for the colored emoji form of the character before it, so the two must stay together
 * in one string.
 */
const EMOJI = ['\u{1F642}', '\u{1F680}', '\u2728', '\u2764\uFE0F', '\u{1F44D}', '\u{1F6CD}\uFE0F'];
/**
 * One text for all weights, so that a difference in width comes from the weight and not from the
 * words.
 */
const WEIGHT_SAMPLE = '字重检查 Typography Aa 123';

/**
 * Titles are message ids that are translated at render time, and they also serve as React keys, so
 * no two groups may share one. The weight samples are built from short rows: "bold" becomes the id
 * "weight.bold" with the class "font-bold".
 */
const GROUPS: { title: string; samples: SampleDefinition[] }[] = [
  {
    title: 'NBFwbi' /* Scripts */,
    samples: [
      { id: 'script.zh-Hans', label: '5_yex-', text: 'Parvelo，让创意立即变成商品。' },
      { id: 'script.zh-Hant', label: '2-9HNW', text: '字體檢查，讓創意立即變成商品。' },
      { id: 'script.en', label: 'English', text: 'Parvelo Typography Aa Bb 0123.' },
      { id: 'script.numeric', label: 'P3xf69', text: '¥1,234.56 · 20% OFF · 2026/08/08' },
      { id: 'script.emoji', label: 'Emoji', text: EMOJI.join(' ') },
    ],
  },
  {
    title: 'wxV429' /* Headings and body */,
    samples: [
      { id: 'semantic.h1', label: 'H1', type: 'h1', text: '跨平台展示标题 Aa 123' },
      { id: 'semantic.h2', label: 'H2', type: 'h2', text: '跨平台页面标题 Aa 123' },
      { id: 'semantic.h3', label: 'H3', type: 'h3', text: '跨平台分组标题 Aa 123' },
      { id: 'semantic.h4', label: 'H4', type: 'h4', text: '跨平台卡片标题 Aa 123' },
      { id: 'semantic.body', label: 'Body', text: '正文排版 Typography Aa 123' },
      {
        id: 'semantic.body-sm',
        label: 'Body Small',
        type: 'body-sm',
        text: '小号正文 Typography Aa 123',
      },
    ],
  },
  {
    title: '4wZqxH' /* Weight mapping */,
    samples: [
      ['normal', '400 / normal', 'font-normal'],
      ['medium', '500 / medium', 'font-medium'],
      ['semibold', '600 / semibold', 'font-semibold'],
      ['bold', '700 / bold', 'font-bold'],
      ['black', '900 / black', 'font-black'],
    ].map(([name, label = '', weightClassName]) => ({
      id: `weight.${name}`,
      label,
      text: WEIGHT_SAMPLE,
      weightClassName,
    })),
  },
];

const logger = getLogger('UI');

/**
 * The halves come from onLayout and onTextLayout. Either may be there without the other, so both
 * are optional.
 */
type Measurement = { layout?: TextBox; lines?: TextLine[] };

const NOT_MEASURED: Measurement = {};

/** Nothing until both halves have arrived. */
const toMetric = ({ layout, lines }: Measurement) =>
  layout && lines && createTypographyMetric(layout, lines);

/** Shows how texts really come out on this device, and copies the measurements as a report. */
export function TypographyDiagnosticsPanel() {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const brandFontStyle = useBrandFontStyle();
  // Decides both the style given to the samples and the font named in the report.
  const [fontMode, setFontMode] = useState<'system' | 'brand'>('system');
  // Keyed by sample id. An id without an entry has not reported anything since the last change of
  // font.
  const [measurements, setMeasurements] = useState<Record<string, Measurement>>({});

  // Built anew on each render, so the values on the screen and those in the report come from the
  // same object. Scales keep four decimals because two would distort them: 2.625 stays 2.625 here
  // but would become 2.63 in hundredths.
  const environment: TypographyEnvironment = {
    platform: 'android',
    platformVersion: Platform.Version ?? '',
    deviceModel: modelName,
    window: {
      width: toHundredths(window.width),
      height: toHundredths(window.height),
      scale: toTenThousandths(window.scale),
      fontScale: toTenThousandths(window.fontScale),
    },
    pixelRatio: toTenThousandths(PixelRatio.get()),
    nativeFontScale: toTenThousandths(PixelRatio.getFontScale()),
    activeFont: { mode: fontMode, family: fontMode === 'brand' ? BRAND_FONT_FAMILY : null },
  };
  // A plain read during render, not a subscription. A font that loads later appears in the list
  // with the next render.
  const loadedFonts = getLoadedFonts();

  const switchFont = (mode: typeof fontMode) => {
    // Pressing the active font again changes no text, so no layout event would follow to refill
    // the measurements cleared below.
    if (mode === fontMode) return;
    // Numbers taken in the previous font must not be reported under the new one. Both updates land
    // in the same render.
    setMeasurements({});
    setFontMode(mode);
  };
  // Takes a function instead of a finished value, because the two events of a sample can arrive
  // before the next render. Each change then builds on the latest stored half and does not wipe
  // out the other.
  const measure = (id: string, change: (old: Measurement) => Measurement) => {
    setMeasurements((all) => {
      const old = all[id] ?? NOT_MEASURED;
      const next = change(old);
      // Returning the same object tells React that nothing changed. Were a copy returned each
      // time, a repeated event would cause a render for nothing, and a render that sets off
      // another event could go on without end.
      return next === old ? all : { ...all, [id]: next };
    });
  };
  // Builds the report from what has been measured at the moment of the press. A failed clipboard
  // write ends in a log entry and an error toast, so the press handler does not reject because of
  // it.
  const copyReport = async () => {
    const metrics = Object.fromEntries(
      Object.entries(measurements).flatMap(([id, measurement]) => {
        // A sample with only one half is left out of the report. With a box but no lines, for
        // instance, it yields an empty list, which flatMap drops.
        const metric = toMetric(measurement);
        return metric ? [[id, metric]] : [];
      }),
    );
    const report = createTypographyDiagnosticReport(environment, loadedFonts, metrics);
    try {
      // Indented, so that every value has its own line and two reports can be compared with a text
      // diff. The success toast must wait for this write.
      await writeClipboard(JSON.stringify(report, null, 2));
      showToast({ text: _('VL7Ju1' /* Report copied */), preset: 'success' });
    } catch (error) {
      logger.warn('Typography diagnostic report copy failed', error);
      showError(_('9O7cv5' /* Failed to copy typography diagnostics */));
    }
  };

  return (
    <View className="gap-4">
      <View className="flex-row flex-wrap gap-2">
        <DiagnosticValue
          label={_('e6Wh3E' /* Device model */)}
          value={environment.deviceModel ?? _('Gs8vnV' /* Unknown model */)}
        />
        <DiagnosticValue
          label={_('3bZz00' /* Platform */)}
          value={`android ${environment.platformVersion}`}
        />
        <DiagnosticValue
          label={_('EEtiPz' /* Window */)}
          value={`${environment.window.width} × ${environment.window.height} dp`}
        />
        <DiagnosticValue label="PixelRatio" value={environment.pixelRatio} />
        <DiagnosticValue label="window.fontScale" value={environment.window.fontScale} />
        <DiagnosticValue label="native fontScale" value={environment.nativeFontScale} />
      </View>
      <Separator />
      <View className="gap-3">
        <View className="flex-row items-start gap-3">
          <View className="flex-1">
            <Typography type="body-sm" weight="bold">
              {_('UT7Pwh' /* Brand font */)}
            </Typography>
            <Typography className="text-xs-prose" color="muted" type="body-xs">
              {_('UPLwXH' /* Only for the large lines of the sign-in screen */)}
            </Typography>
          </View>
          <Badge variant={brandFontStyle ? 'secondary' : 'outline'}>
            <Badge.Label>
              {brandFontStyle ? _('IE_Y-I' /* Loaded */) : _('SXbDHg' /* Not loaded */)}
            </Badge.Label>
          </Badge>
        </View>
        <View className="flex-row gap-2">
          <Button
            accessibilityLabel={_('lczq_o' /* Show samples in the system font */)}
            className="flex-1"
            onPress={() => switchFont('system')}
            size="sm"
            variant={fontMode === 'system' ? 'default' : 'secondary'}
          >
            {_('ygzB3n' /* System font */)}
          </Button>
          <Button
            accessibilityLabel={_('cKdaqZ' /* Show samples in the brand font */)}
            className="flex-1"
            disabled={!brandFontStyle}
            onPress={() => switchFont('brand')}
            size="sm"
            variant={fontMode === 'brand' ? 'default' : 'secondary'}
          >
            {_('agEL7t' /* Brand font */)}
          </Button>
        </View>
        <Typography color="muted" selectable type="body-xs">
          {_('THUuYz' /* Loaded fonts */)}：{loadedFonts.join(', ') || _('XvTqzn' /* None */)}
        </Typography>
      </View>
      <Separator />
      {GROUPS.map(({ title, samples }) => (
        <SpecimenGroup key={title} title={_(title)}>
          {samples.map((sample) => (
            <TypographyMetricSample
              key={sample.id}
              definition={sample}
              fontStyle={fontMode === 'brand' ? brandFontStyle : undefined}
              measurement={measurements[sample.id] ?? NOT_MEASURED}
              onMeasure={measure}
            />
          ))}
        </SpecimenGroup>
      ))}
      <Button
        accessibilityLabel={_('TwEPgL' /* Copy the typography report */)}
        onPress={copyReport}
        variant="outline"
      >
        {_('SQLYnV' /* Copy report */)}
      </Button>
      <Typography className="text-xs-meta" color="muted" type="body-xs">
        {_('sJdknT' /* H is height, L the number of lines, W the width of the … */)}
      </Typography>
    </View>
  );
}

/**
 * The value is selectable, so a single number can be copied without the whole report.
 */
function DiagnosticValue({ label, value }: { label: string; value: string | number }) {
  return (
    <View className="min-h-16 grow basis-[45%] rounded-md bg-muted-surface/50 p-3">
      <Typography color="muted" type="body-xs">
        {label}
      </Typography>
      <Typography selectable type="body-sm" weight="semibold">
        {value}
      </Typography>
    </View>
  );
}

/**
 * The heading role lets screen readers announce the title as a heading.
 */
function SpecimenGroup({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View className="gap-2">
      <Typography role="heading" type="body-sm" weight="bold">
        {title}
      </Typography>
      {children}
    </View>
  );
}

type TypographyMetricSampleProps = {
  definition: SampleDefinition;
  fontStyle: TextStyle | undefined;
  measurement: Measurement;
  /**
   * The change receives the stored measurement, which can be newer than the one in the props.
   */
  onMeasure: (id: string, change: (old: Measurement) => Measurement) => void;
};

/**
 * Draws one sample with its numbers above it and keeps no state of its own. Both layout handlers
 * compare the event with the stored half and return the old object when nothing differs, which is
 * the sign for the panel to skip the update. Only width and height are taken from the box, so a
 * sample that merely moves on the page counts as unchanged.
 */
function TypographyMetricSample({
  definition: { id, label, text, type, weightClassName },
  fontStyle,
  measurement,
  onMeasure,
}: TypographyMetricSampleProps) {
  const { _ } = useLingui();
  const metric = toMetric(measurement);
  return (
    <View className="gap-1 rounded-md border border-border p-3">
      <View className="flex-row items-center gap-2">
        <Typography className="flex-1" color="muted" type="body-xs" weight="semibold">
          {_(label)}
        </Typography>
        <Typography className="text-tertiary-foreground" selectable type="body-xs">
          {metric
            ? `H ${metric.layoutHeight} · L ${metric.lineCount} · W ${metric.measuredWidth}`
            : 'H — · L — · W —'}
        </Typography>
      </View>
      <Typography
        className={weightClassName}
        onLayout={({ nativeEvent: { layout } }) =>
          onMeasure(id, (old) =>
            old.layout?.width === layout.width && old.layout.height === layout.height
              ? old
              : { ...old, layout: { width: layout.width, height: layout.height } },
          )
        }
        onTextLayout={({ nativeEvent: { lines } }) =>
          onMeasure(id, (old) =>
            old.lines && hasSameLines(old.lines, lines) ? old : { ...old, lines },
          )
        }
        selectable
        style={fontStyle}
        testID={`typography-sample-${id}`}
        type={type}
      >
        {text}
      </Typography>
    </View>
  );
}
