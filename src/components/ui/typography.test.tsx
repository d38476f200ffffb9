/*
 * Draws one text outside `FixedTextSize` and two inside it, then reads from the rendered elements
 * whether each may grow with the phone's font setting.
 */
import { render, screen } from '@testing-library/react-native';
import { HeroUINativeProviderRaw } from 'heroui-native/provider-raw';

import { Button } from './button';
import { TYPOGRAPHY_ACCESSIBILITY_PROPS } from './font-scale';
import { FixedTextSize, Typography } from './typography';

const CONFIG = {
  textProps: TYPOGRAPHY_ACCESSIBILITY_PROPS,
  devInfo: { stylingPrinciples: false },
};

test('texts follow the phone, except where their size is fixed', async () => {
  await render(
    <HeroUINativeProviderRaw config={CONFIG}>
      <Typography>Title</Typography>
      <FixedTextSize>
        <Typography>Band</Typography>
        <Button>Buy</Button>
      </FixedTextSize>
    </HeroUINativeProviderRaw>,
  );
  expect(screen.getByText('Title').props).toMatchObject({ allowFontScaling: true });
  expect(screen.getByText('Band').props).toMatchObject({ allowFontScaling: false });
  // The button's label is checked by its cap instead: a multiplier of 1 stops growth at the
  // written size, whatever the phone asks for.
  expect(screen.getByText('Buy').props).toMatchObject({ maxFontSizeMultiplier: 1 });
});
