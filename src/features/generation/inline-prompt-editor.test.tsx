import { I18nProvider } from '@lingui/react';
import { render, screen } from '@testing-library/react-native';

import { galleryTemplateSchema } from '@/features/gallery/templates/schema';
import { i18n, initI18n } from '@/lib/i18n/i18n';

import { InlinePromptEditor } from './inline-prompt-editor';

beforeAll(initI18n);

test('a prompt is read out in whole sentences, between which the fields stand', async () => {
  const template = galleryTemplateSchema.parse({
    id: 't',
    inputs: [{ id: 'mood', type: 'prompt', label: 'Mood' }],
    promptTemplate: '一张很长的海报，{{ mood }}，\n四种颜色 and more',
  });
  await render(
    <InlinePromptEditor
      activeInputId={null}
      onSelectInput={() => {}}
      template={template}
      values={{ mood: 'wild' }}
    />,
    { wrapper: ({ children }) => <I18nProvider i18n={i18n}>{children}</I18nProvider> },
  );
  const labels = screen.getAllByLabelText(/./).map((element) => element.props.accessibilityLabel);
  expect(labels).toEqual(['一张很长的海报，', 'Mood：wild', '四种颜色 and more']);
  expect(screen.queryAllByText(/./)).toHaveLength(3);
});
