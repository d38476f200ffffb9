/*
 * Shows the form components in their usual states: editable, invalid, disabled, multi-line and a
 * select. Field gives each sample its label and spacing, while FieldSection and StateSelect hold
 * the values, so typing and choosing work but go no further than this screen.
 */
import { useLingui } from '@lingui/react';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { Input, Textarea } from '@/components/ui/input';
import { Label } from '@/components/ui/label';
import { Select } from '@/components/ui/select';
import { Typography } from '@/components/ui/typography';

export function FieldSection() {
  const { _ } = useLingui();
  // Only the two editable samples need state. The invalid and disabled ones have a fixed value and
  // no change handler.
  const [text, setText] = useState('Parvelo UI');
  const [notes, setNotes] = useState('这是一段多行输入示例。');
  // Each label is used twice, as the visible text above the input and as the input's accessibility
  // label, since nothing else here ties the two together.
  const textLabel = _('dv7bj1' /* Text field */);
  const invalidLabel = _('qerUQj' /* Invalid field */);
  const disabledLabel = _('J4yxc2' /* Disabled field */);
  const notesLabel = _('UpDMXQ' /* Text area */);
  return (
    <>
      <Field label={textLabel}>
        <Input
          accessibilityLabel={textLabel}
          onChangeText={setText}
          placeholder={_('S33BIx' /* Type something */)}
          value={text}
        />
      </Field>
      <Field label={invalidLabel}>
        <Input accessibilityLabel={invalidLabel} isInvalid value="invalid@example" />
        <Typography className="text-destructive" type="body-xs">
          {_('If7eRf' /* Enter a valid email address */)}
        </Typography>
      </Field>
      <Field disabled label={disabledLabel}>
        <Input
          accessibilityLabel={disabledLabel}
          editable={false}
          value={_('ftK51v' /* This can't be changed */)}
        />
      </Field>
      <Field label={notesLabel}>
        <Textarea
          accessibilityLabel={notesLabel}
          numberOfLines={3}
          onChangeText={setNotes}
          placeholder={_('57gHyT' /* Additional notes */)}
          value={notes}
        />
      </Field>
      <Field label={_('PdiVe2' /* Select */)}>
        <StateSelect />
      </Field>
    </>
  );
}

/**
 * disabled reaches the label only. The control inside has to be turned off by itself, as the
 * disabled sample does with editable set to false.
 */
function Field(props: { label: string; disabled?: boolean; children: ReactNode }) {
  return (
    <View className="gap-2">
      <Label disabled={props.disabled}>{props.label}</Label>
      {props.children}
    </View>
  );
}

function StateSelect() {
  const { _ } = useLingui();
  // Starts undefined, which stands for no choice yet. The type includes 'disabled' because that
  // option is in the list too, though it is marked as not available.
  const [chosen, setChosen] = useState<'default' | 'selected' | 'disabled'>();
  return (
    <Select
      onValueChange={setChosen}
      options={[
        { value: 'default', label: _('ozxBe2' /* Default */) },
        { value: 'selected', label: _('16i3-Q' /* Selected */) },
        { value: 'disabled', label: _('bH6FY5' /* Disabled */), disabled: true },
      ]}
      placeholder={_('91R_oH' /* Select a component state */)}
      title={_('d78dq8' /* Component states */)}
      value={chosen}
    />
  );
}
