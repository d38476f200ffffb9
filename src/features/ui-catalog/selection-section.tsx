/*
 * Shows checkboxes, switches, radio rows, a toggle, chips and tabs as live samples, divided by
 * separators. Each group is a component with its own `useState`, so a change in one renders
 * neither the others nor the section. The controls are controlled: each receives its value from
 * state and hands the new one to the setter. Disabled samples take fixed values instead and share
 * a handler that does nothing.
 */
import { useLingui } from '@lingui/react';
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { useState } from 'react';
import { View } from 'react-native';

import { Checkbox } from '@/components/ui/checkbox';
import { Chip, ChipLabel } from '@/components/ui/chip';
import { cn } from '@/components/ui/class-names';
import { Label } from '@/components/ui/label';
import { RadioGroup, RadioGroupRow } from '@/components/ui/radio-group';
import { Separator } from '@/components/ui/separator';
import { Switch } from '@/components/ui/switch';
import {
  Tabs,
  TabsContent,
  TabsIndicator,
  TabsLabel,
  TabsList,
  TabsTrigger,
} from '@/components/ui/tabs';
import { Toggle, ToggleIcon, ToggleLabel } from '@/components/ui/toggle';
import { Typography } from '@/components/ui/typography';
import { ControlRow } from './catalog-section';

export function SelectionSection() {
  return (
    <>
      <CheckboxRows />
      <Separator />
      <SwitchRows />
      <Separator />
      <DensityChoice />
      <Separator />
      <FavoriteToggle />
      <Separator />
      <ViewChoice />
    </>
  );
}

/**
 * Serves the disabled samples, whose values are constants, so there is no state for a change to
 * reach.
 */
const doNothing = () => {};

/**
 * Two ways lead to the same flag: pressing the label flips the value of the current render, while
 * the checkbox passes on the value it reports. Both must stay wired to `isTicked`, or the text and
 * the box would act differently.
 */
function CheckboxRows() {
  const { _ } = useLingui();
  // Starts ticked, so the description first reads "true" in place of `{0}`; `String` turns the
  // boolean into text for the message.
  const [isTicked, setIsTicked] = useState(true);
  return (
    <>
      <ControlRow
        label={_('QNADnv' /* Checkbox */)}
        description={_('AzyN0a' /* Current value: {0} */, { 0: String(isTicked) })}
      >
        <Label onPress={() => setIsTicked(!isTicked)}>{_('WkVqlU' /* Agree */)}</Label>
        <Checkbox
          accessibilityLabel={_('WkVqlU' /* Agree */)}
          checked={isTicked}
          onCheckedChange={setIsTicked}
        />
      </ControlRow>
      <ControlRow label={_('e3RSjf' /* Disabled checkbox */)}>
        <Checkbox
          accessibilityLabel={_('e3RSjf' /* Disabled checkbox */)}
          checked
          disabled
          onCheckedChange={doNothing}
        />
      </ControlRow>
    </>
  );
}

/**
 * The live switch starts on and its description repeats the value as text. The disabled one is
 * fixed at off, whereas the disabled checkbox is fixed at ticked.
 */
function SwitchRows() {
  const { _ } = useLingui();
  const [isOn, setIsOn] = useState(true);
  return (
    <>
      <ControlRow
        label={_('826RbH' /* Switch */)}
        description={_('AzyN0a' /* Current value: {0} */, { 0: String(isOn) })}
      >
        <Switch
          accessibilityLabel={_('826RbH' /* Switch */)}
          checked={isOn}
          onCheckedChange={setIsOn}
        />
      </ControlRow>
      <ControlRow label={_('6UjMbB' /* Disabled Switch */)}>
        <Switch
          accessibilityLabel={_('6UjMbB' /* Disabled Switch */)}
          checked={false}
          disabled
          onCheckedChange={doNothing}
        />
      </ControlRow>
    </>
  );
}

function DensityChoice() {
  const { _ } = useLingui();
  // Has to equal a key of `options` for a row to be selected at the start; `comfortable` picks the
  // second row.
  const [density, setDensity] = useState('comfortable');
  // Keys are the radio values and their order is the order of the rows. The key `disabled` also
  // switches its row off through the comparison below, so renaming it would make that row
  // selectable. The map is built while rendering because its labels need `_`.
  const options = {
    compact: _('u_GfG0' /* Compact */),
    comfortable: _('60EpuX' /* Comfortable density */),
    disabled: _('hOB5Gl' /* Disabled density */),
  };
  return (
    <View className="gap-3">
      <Typography type="body-sm" weight="medium">
        {_('7tqfrl' /* Radio Group */)}
      </Typography>
      <RadioGroup
        accessibilityLabel={_('7tqfrl' /* Radio Group */)}
        className="gap-0"
        onValueChange={setDensity}
        value={density}
      >
        {Object.entries(options).map(([value, label]) => (
          <RadioGroupRow key={value} disabled={value === 'disabled'} label={label} value={value} />
        ))}
      </RadioGroup>
    </View>
  );
}

/**
 * One flag drives the pressed state, the weight of the heart and the visible text. The
 * accessibility label stays the same in both states, so the state itself is carried by `pressed`.
 */
function FavoriteToggle() {
  const { _ } = useLingui();
  const [isFavorite, setIsFavorite] = useState(false);
  return (
    <View className="items-start gap-3">
      <Typography type="body-sm" weight="medium">
        {_('9nKkG_' /* Toggle Button */)}
      </Typography>
      <Toggle
        accessibilityLabel={_('DuKTDd' /* Toggle favorite state */)}
        onPressedChange={setIsFavorite}
        pressed={isFavorite}
        variant="outline"
      >
        <ToggleIcon as={HeartIcon} weight={isFavorite ? 'fill' : 'regular'} />
        <ToggleLabel>
          {isFavorite ? _('D9GCBn' /* Favorited */) : _('0aRm7V' /* collect */)}
        </ToggleLabel>
      </Toggle>
    </View>
  );
}

/** The chips and the tabs share one choice. */
function ViewChoice() {
  const { _ } = useLingui();
  // Holds a key of `views`. Chips write it on press and tabs through `onValueChange`, so either
  // control moves the other. Pressing the chip that is already selected sets the same value again
  // and does not clear the choice.
  const [view, setView] = useState('preview');
  // Feeds both the chips and the tabs. The tabs add a `disabled` entry that has neither a chip nor
  // a panel. A new view also needs a text in the panel map below, or choosing it would show no
  // content.
  const views = { preview: _('g4jjs-' /* Preview */), spec: _('jS3f45' /* Spec */) };
  return (
    <>
      <View className="flex-row gap-2">
        {Object.entries(views).map(([value, label]) => {
          // Decides border, fill, colour, variant, font weight and accessibility state together.
          // With `view` at `spec`, the `preview` chip gets false here and falls back to the plain
          // look; `cn` then drops the false in place of `font-semibold`.
          const selected = value === view;
          return (
            <Chip
              key={value}
              accessibilityLabel={label}
              accessibilityState={{ selected }}
              className={cn(
                'rounded-full border px-4 py-2',
                selected
                  ? 'border-control-brand bg-surface-selected-brand'
                  : 'border-border bg-background',
              )}
              color={selected ? 'accent' : 'default'}
              onPress={() => setView(value)}
              role="button"
              testID={`catalog-chip-${value}`}
              variant={selected ? 'soft' : 'tertiary'}
            >
              <ChipLabel className={cn(selected && 'font-semibold')}>{label}</ChipLabel>
            </Chip>
          );
        })}
      </View>
      <Separator />
      <Tabs onValueChange={setView} value={view}>
        <TabsList className="w-full">
          <TabsIndicator />
          {Object.entries({ ...views, disabled: _('BJGwou' /* Disabled */) }).map(
            ([value, label]) => (
              <TabsTrigger
                key={value}
                className="grow"
                disabled={value === 'disabled'}
                value={value}
              >
                <TabsLabel numberOfLines={1}>{label}</TabsLabel>
              </TabsTrigger>
            ),
          )}
        </TabsList>
        {Object.entries({
          preview: _('rfmXR_' /* The preview goes here */),
          spec: _('hV-8Ws' /* The spec goes here */),
        }).map(([value, text]) => (
          <TabsContent key={value} value={value}>
            <View className="rounded-control bg-muted-surface p-3">
              <Typography type="body-sm">{text}</Typography>
            </View>
          </TabsContent>
        ))}
      </Tabs>
    </>
  );
}
