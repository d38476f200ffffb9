/*
 * Lets the user pick a start and an end date with one set of three wheels, inside a bottom sheet.
 * The wheels edit one field at a time; the other date waits as text in the state. Both are joined
 * on each render into the current pair, which feeds the two fields and the confirm button. Nothing
 * reaches the parent before confirm or reset is pressed, and closing the sheet is left to the
 * parent.
 */
import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { SheetHeader } from '@/components/ui/sheet-header';
import { twoDigits } from '@/lib/dates';

import { DateField, DateRange } from './date-range';
import { type CalendarDate, daysInMonth, formatDateText, parseDate } from './filter';
import { WheelColumn } from './wheel-column';

export type RangeField = 'start' | 'end';

type DatePickerModalProps = {
  visible: boolean;
  /**
   * The field that the wheels edit first; start if left out.
   */
  initialField?: RangeField;
  startDate: string | null;
  endDate: string | null;
  onConfirm: (startDate: string | null, endDate: string | null) => void;
  onReset: () => void;
  onClose: () => void;
};

export function DatePickerModal({ visible, onClose, ...picker }: DatePickerModalProps) {
  const { _ } = useLingui();
  const title = _('cb9afd' /* Order date */);
  return (
    // The wheels need the finger for themselves.
    <BottomSheet
      accessibilityLabel={title}
      draggable={false}
      onClose={onClose}
      testID="order-date-picker"
      visible={visible}
    >
      <SheetHeader onClose={onClose} title={title} />
      <DatePicker {...picker} />
    </BottomSheet>
  );
}

/**
 * Both ends are included: from 1 to 12 gives twelve numbers.
 */
const numbers = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_number, index) => from + index);
const MONTHS = numbers(1, 12);
const FIRST_YEAR = 2020;

/** Lives as long as the sheet is open, so that each opening starts from the dates of the filter. */
function DatePicker({
  initialField = 'start',
  startDate,
  endDate,
  onConfirm,
  onReset,
}: Omit<DatePickerModalProps, 'visible' | 'onClose'>) {
  const { _ } = useLingui();
  // Built once per mount and reaching one year past the present: opened in 2026, the wheel runs
  // from 2020 to 2027.
  const [years] = useState(() => numbers(FIRST_YEAR, new Date().getFullYear() + 1));
  const [field, setField] = useState<RangeField>(initialField);
  // The entry of the field being edited is out of date while the wheels turn; read current for its
  // real value.
  const [dates, setDates] = useState({ start: startDate, end: endDate });
  // A field without a date starts the wheels at today, which is what parseDate returns for null.
  const [wheels, setWheels] = useState(() => parseDate(dates[initialField]));

  const lastDay = daysInMonth(wheels.year, wheels.month);
  // The wheel keeps the 31st for the next month that has one.
  const day = Math.min(wheels.day, lastDay);
  // Lays the date on the wheels over the stored pair. With the wheels at 31 and February 2025, day
  // is 28 and the text 2025-02-28. The edited field therefore has a date even if no wheel was
  // turned, while the other may stay null.
  const current = { ...dates, [field]: formatDateText({ ...wheels, day }) };

  // Updates from the previous value, so that two wheels reporting before the next render don't
  // undo each other.
  const turn = (part: keyof CalendarDate) => (value: number) =>
    setWheels((before) => ({ ...before, [part]: value }));
  const edit = (next: RangeField) => {
    // Without this return, pressing the active field would reload the wheels from the shortened
    // text, and a kept 31 would become 28.
    if (next === field) return;
    // Stores the date on the wheels before they are given to the other field; it would be lost
    // otherwise.
    setDates(current);
    setWheels(parseDate(current[next]));
    setField(next);
  };

  // A start later than the end is handed over as it is; toQueryFilters puts the two in order.
  return (
    <View className="gap-4 px-panel-inset pb-4">
      <DateRange>
        <DateField active={field === 'start'} onPress={() => edit('start')} which="start">
          {current.start}
        </DateField>
        <DateField active={field === 'end'} onPress={() => edit('end')} which="end">
          {current.end}
        </DateField>
      </DateRange>
      <View className="flex-row">
        <WheelColumn
          contextKey={field}
          data={years}
          onSelect={turn('year')}
          selected={wheels.year}
          testID="date-wheel-year"
        />
        <WheelColumn
          contextKey={field}
          data={MONTHS}
          onSelect={turn('month')}
          selected={wheels.month}
          testID="date-wheel-month"
        />
        <WheelColumn
          contextKey={field}
          data={numbers(1, lastDay)}
          format={twoDigits}
          onSelect={turn('day')}
          selected={day}
          testID="date-wheel-day"
        />
      </View>
      <View className="flex-row gap-3">
        <Button className="flex-1" onPress={onReset} variant="outline">
          {_('3mjHNG' /* Reset */)}
        </Button>
        <Button className="flex-1" onPress={() => onConfirm(current.start, current.end)}>
          {_('6Ql6i3' /* Confirm */)}
        </Button>
      </View>
    </View>
  );
}
