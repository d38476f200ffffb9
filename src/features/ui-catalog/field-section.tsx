import { useLingui } from '@lingui/react';
import { Select } from 'heroui-native/select';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { Input, Textarea } from '../input';
import { Label } from '../label';
import { Typography } from '../typography';

export function FieldSection() {
  const { _ } = useLingui();
  const [text, setText] = useState('Parvelo UI');
  const [notes, setNotes] = useState('这是一段多行输入示例。');
  const textLabel = _('dv7bj1' /* Text field */);
  const invalidLabel = _('qerUQj' /* Invalid field */);
  const disabledLabel = _('J4yxc2' /* Disabled field */);
  const notesLabel = _('UpDMXQ' /* Multi-line field */);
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
          {_('If7eRf' /* Enter a valid e-mail address */)}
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
  const [chosen, setChosen] = useState<string>();
  const options = {
    default: _('ozxBe2' /* Default */),
    selected: _('16i3-Q' /* Selected */),
    disabled: _('bH6FY5' /* Disabled */),
  };
  const label = options[chosen as keyof typeof options];
  return (
    <Select
      // Only the value is kept: a label would stay in the language in which it was chosen.
      onValueChange={(option) => setChosen(option?.value)}
      value={chosen === undefined ? undefined : { value: chosen, label }}
    >
      <Select.Trigger className="bg-surface-field border-input rounded-control h-auto min-h-10 border px-3 py-1.5">
        <Select.Value className="shrink" placeholder={_('91R_oH' /* Select a component state */)} />
        <Select.TriggerIndicator />
      </Select.Trigger>
      <Select.Portal>
        <Select.Overlay />
        <Select.Content offset={8} placement="bottom" presentation="popover" width="trigger">
          <Select.ListLabel>{_('d78dq8' /* Component states */)}</Select.ListLabel>
          {Object.entries(options).map(([value, text]) => (
            <Select.Item
              key={value}
              className={value === 'disabled' ? 'opacity-disabled' : undefined}
              disabled={value === 'disabled'}
              label={text}
              value={value}
            />
          ))}
        </Select.Content>
      </Select.Portal>
    </Select>
  );
}
