import { I18nProvider } from '@lingui/react';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useController } from 'react-hook-form';
import { Text, TextInput } from 'react-native';
import { z } from 'zod';

import { changeLocale, i18n } from './i18n/i18n';
import { useCheckedForm } from './use-checked-form';

const createSchema = () =>
  z.object({
    name: z.string().min(2, i18n._('MXbr_z' /* Use at least 2 characters */)),
    city: z.string().min(1, i18n._('RFzqn6' /* Select a city */)),
  });

function Form() {
  const { control } = useCheckedForm(createSchema, {
    mode: 'onChange',
    defaultValues: { name: '', city: '' },
  });
  const { field, fieldState } = useController({ control, name: 'name' });
  const city = useController({ control, name: 'city' });
  return (
    <>
      <TextInput accessibilityLabel="name" onChangeText={field.onChange} value={field.value} />
      <Text>{fieldState.error?.message}</Text>
      <Text>{city.fieldState.error?.message}</Text>
    </>
  );
}

test('a message follows the language, and fields without one stay without', async () => {
  changeLocale('en');
  await render(<Form />, {
    wrapper: ({ children }) => <I18nProvider i18n={i18n}>{children}</I18nProvider>,
  });
  await fireEvent.changeText(screen.getByLabelText('name'), 'A');
  expect(await screen.findByText('Use at least 2 characters')).toBeTruthy();
  await act(async () => changeLocale('zh-Hant'));
  expect(await screen.findByText('姓名至少 2 個字')).toBeTruthy();
  expect(screen.queryByText(i18n._('RFzqn6' /* Select a city */))).toBeNull();
});
