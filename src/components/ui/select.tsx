/*
 * A controlled dropdown over the kit's select, which works with whole option objects while callers
 * here deal only in the value. The current value is looked up among the options on the way in, and
 * the chosen option is reduced to its value on the way out.
 */
import { Select as KitSelect } from 'heroui-native/select';

export type SelectOption<Value extends string> = {
  /**
   * Must be unique in its list: it is the row's React key, and the lookup of the current option
   * stops at the first match.
   */
  value: Value;
  label: string;
  disabled?: boolean;
};

type SelectProps<Value extends string> = {
  /** Stands above the options. */
  title: string;
  placeholder: string;
  options: SelectOption<Value>[];
  value: Value | undefined;
  onValueChange: (value: Value | undefined) => void;
};

export function Select<Value extends string>({
  title,
  placeholder,
  options,
  value,
  onValueChange,
}: SelectProps<Value>) {
  // A value that is not among the options finds nothing, so the kit gets `undefined`, as with no
  // choice. The cast back to `Value` holds because the items are built from these same options.
  return (
    <KitSelect
      onValueChange={(option) => onValueChange(option?.value as Value | undefined)}
      value={options.find((option) => option.value === value)}
    >
      <KitSelect.Trigger className="h-auto min-h-10 rounded-control border border-input bg-surface-field px-3 py-1.5">
        <KitSelect.Value className="system-font shrink" placeholder={placeholder} />
        <KitSelect.TriggerIndicator />
      </KitSelect.Trigger>
      <KitSelect.Portal>
        <KitSelect.Overlay />
        <KitSelect.Content offset={8} placement="bottom" presentation="popover" width="trigger">
          <KitSelect.ListLabel>{title}</KitSelect.ListLabel>
          {options.map(({ value: each, label, disabled }) => (
            <KitSelect.Item
              key={each}
              className={disabled ? 'opacity-disabled' : undefined}
              disabled={disabled}
              label={label}
              value={each}
            />
          ))}
        </KitSelect.Content>
      </KitSelect.Portal>
    </KitSelect>
  );
}
