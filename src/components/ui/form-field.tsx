import type { ReactNode } from 'react';
import {
  type FieldPath,
  type FieldValues,
  useController,
  type UseControllerProps,
} from 'react-hook-form';
import { View } from 'react-native';

import { cn } from './class-names';
import type { InputProps } from './input';
import { Separator } from './separator';
import { Typography } from './typography';

export type FieldFrameProps = {
  label: string;
  required?: boolean;
  /** What is wrong with the value. */
  error?: string;
  /** Stands in the place of the message as long as there is none. */
  hint?: string;
  /** At the end of the label's line, such as a counter. */
  accessory?: ReactNode;
  /** "beside" is for rows of a card, with a line to the next row unless `isLast`. */
  labelPlace?: 'above' | 'beside';
  isLast?: boolean;
  children: ReactNode;
};

/** A control with its label, and its message below. */
export function FieldFrame(props: FieldFrameProps) {
  const { label, required = false, accessory, labelPlace = 'above', isLast, children } = props;
  const name = (
    <Typography className="text-sm" weight={labelPlace === 'above' ? 'semibold' : 'normal'}>
      {label}
      {required && (
        <Typography className="text-sm text-destructive" weight="semibold">
          {' *'}
        </Typography>
      )}
    </Typography>
  );
  if (labelPlace === 'above') {
    return (
      <View className="gap-2">
        <View className="flex-row items-baseline justify-between gap-2">
          {name}
          {accessory}
        </View>
        {children}
        <FieldMessage {...props} />
      </View>
    );
  }
  return (
    <View>
      {/* Beside a control of several lines, the label stands at the first one. */}
      <View className="flex-row items-start gap-3 px-4">
        <View className="min-h-13 w-20 justify-center">{name}</View>
        <View className="min-h-13 flex-1 justify-center">{children}</View>
        {accessory && <View className="min-h-13 justify-center">{accessory}</View>}
      </View>
      {(!isLast || props.error) && (
        <Separator className={cn('mx-4 w-auto', props.error && 'bg-destructive!')} />
      )}
      <FieldMessage className="mr-4 mb-2 ml-27 pt-1" {...props} />
    </View>
  );
}

type FieldMessageProps = Pick<FieldFrameProps, 'error' | 'hint'> & { className?: string };

function FieldMessage({ error, hint, className }: FieldMessageProps) {
  const text = error || hint;
  if (!text) return null;
  return (
    <Typography
      aria-live={error ? 'polite' : undefined}
      className={cn('text-xs', error ? 'text-on-danger-soft' : 'text-muted-foreground', className)}
    >
      {text}
    </Typography>
  );
}

/** What a field hands to its control. */
export type FieldControl<Value> = {
  value: Value;
  onChange: (value: Value) => void;
  isInvalid: boolean;
  /** For a text field: `<Input {...input} />`. */
  input: Pick<
    InputProps,
    'value' | 'onChangeText' | 'onBlur' | 'isInvalid' | 'accessibilityLabel' | 'ref'
  >;
};

export type FormFieldProps<Values extends FieldValues, Name extends FieldPath<Values>> = Omit<
  FieldFrameProps,
  'error' | 'children'
> &
  Pick<UseControllerProps<Values, Name>, 'control' | 'name' | 'rules'> & {
    children: (control: FieldControl<Values[Name]>) => ReactNode;
  };

/** One value of a form, with the message that its check gives. */
export function FormField<Values extends FieldValues, Name extends FieldPath<Values>>({
  control,
  name,
  rules,
  children,
  ...frame
}: FormFieldProps<Values, Name>) {
  const { field, fieldState } = useController({ control, name, rules });
  const isInvalid = fieldState.error !== undefined;
  return (
    <FieldFrame error={fieldState.error?.message} {...frame}>
      {children({
        value: field.value,
        onChange: field.onChange,
        isInvalid,
        input: {
          value: typeof field.value === 'string' ? field.value : '',
          onChangeText: field.onChange,
          onBlur: field.onBlur,
          isInvalid,
          accessibilityLabel: frame.label,
          ref: field.ref,
        },
      })}
    </FieldFrame>
  );
}
