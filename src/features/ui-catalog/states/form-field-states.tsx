/*
 * Shows form fields with the label above, and as rows of a card with the label beside. The live
 * fields belong to one form: its `control` links them by name to the starting values, and their
 * rules supply the error messages. The e-mail field stands outside the form, with a fixed value
 * and a fixed message.
 */
import { useForm } from 'react-hook-form';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { FieldFrame, FormField } from '@/components/ui/form-field';
import { Input, Textarea } from '@/components/ui/input';
import { Switch } from '@/components/ui/switch';
import { Typography } from '@/components/ui/typography';
import { State } from './state-section';

/**
 * The keys must match the `name` of the fields. The values also set the types, which is why the
 * switch receives a boolean.
 */
const STARTING = {
  title: '',
  notes: 'Thick paper, please',
  receiver: '',
  phone: '1380013',
  isDefault: true,
};

/**
 * A rule returns true when the value passes and otherwise the message to show. Three spaces are
 * trimmed to nothing and so fail.
 */
const notEmpty = (value: string) => value.trim() !== '' || 'Enter something';
/**
 * The starting phone number has 7 characters, so it fails until four more are typed.
 */
const elevenDigits = (value: string) => value.length === 11 || 'Enter all 11 digits';

export function FormFieldStates() {
  // With `onTouched` a field is first checked when it loses focus and from then on at each change,
  // so no errors show at the start. "Check all" runs the rules at once; pressed straight away, it
  // fails title, receiver and phone, while notes and the switch have no rules.
  const { control, handleSubmit } = useForm({ defaultValues: STARTING, mode: 'onTouched' });
  return (
    <>
      <State name="Label above">
        <FormField
          accessory={
            <Typography className="text-xs" color="muted">
              0 / 120
            </Typography>
          }
          control={control}
          hint="Others see it under the picture"
          label="Title"
          name="title"
          required
          rules={{ validate: notEmpty }}
        >
          {({ input }) => <Input placeholder="What is it called?" {...input} />}
        </FormField>
        <FormField control={control} label="Notes" name="notes">
          {({ input }) => <Textarea numberOfLines={2} {...input} />}
        </FormField>
        <FieldFrame error="Enter a valid e-mail address" label="With a message">
          <Input isInvalid value="name@example" />
        </FieldFrame>
      </State>
      <State name="Rows of a card">
        <View className="rounded-card-compact bg-card">
          <FormField
            control={control}
            label="Receiver"
            labelPlace="beside"
            name="receiver"
            rules={{ validate: notEmpty }}
          >
            {({ input }) => <Input placeholder="Full name" variant="bare" {...input} />}
          </FormField>
          <FormField
            control={control}
            label="Phone"
            labelPlace="beside"
            name="phone"
            rules={{ validate: elevenDigits }}
          >
            {({ input }) => <Input keyboardType="phone-pad" variant="bare" {...input} />}
          </FormField>
          <FormField control={control} isLast label="Default" labelPlace="beside" name="isDefault">
            {({ value, onChange }) => (
              <Switch
                accessibilityLabel="Default"
                checked={value}
                className="self-end"
                onCheckedChange={onChange}
              />
            )}
          </FormField>
        </View>
      </State>
      <Button onPress={handleSubmit(() => {})}>Check all</Button>
    </>
  );
}
