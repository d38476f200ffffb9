/*
 * Shows the action components of the UI catalogue in their variants, sizes and states, as samples
 * to look at. PillActionSection holds the two kinds of pill; ButtonSection goes through the
 * button's variants, then its sizes, then an icon-only, a disabled and a busy example. Nothing
 * here changes any state: the pills get an empty handler and the buttons none.
 */
import { useLingui } from '@lingui/react';
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { PillAction } from '@/components/ui/pill-action';
import { Separator } from '@/components/ui/separator';
import { Spinner } from '@/components/ui/spinner';

/**
 * Gives the sample pills a handler to call, with no effect.
 */
const doNothing = () => {};

export function PillActionSection() {
  const { _ } = useLingui();
  // Each text is looked up once and used twice, as the visible words and as the accessibility
  // label, so the two cannot drift apart.
  const retry = _('jKkiBC' /* Try again */);
  const start = _('hd4VX1' /* Start creating */);
  return (
    <View className="flex-row flex-wrap gap-3">
      <PillAction accessibilityLabel={retry} onPress={doNothing} testID="catalog-pill-secondary">
        {retry}
      </PillAction>
      <PillAction
        accessibilityLabel={start}
        onPress={doNothing}
        testID="catalog-pill-primary"
        variant="primary"
      >
        {start}
      </PillAction>
    </View>
  );
}

export function ButtonSection() {
  const { _ } = useLingui();
  // The heart button has no words in it, so its accessibility label is the only name a screen
  // reader can give it. The busy example is put together from a Spinner and a Button.Label inside
  // an ordinary button, and is not marked as disabled.
  return (
    <>
      <View className="flex-row flex-wrap gap-2">
        <Button size="sm">{_('TQBltg' /* Primary action */)}</Button>
        <Button size="sm" variant="secondary">
          {_('BQJ4YZ' /* Secondary Action */)}
        </Button>
        <Button size="sm" variant="outline">
          {_('nBmhkn' /* Outline */)}
        </Button>
        <Button size="sm" variant="ghost">
          {_('lY5eVG' /* Ghost */)}
        </Button>
        <Button size="sm" variant="destructive">
          {_('cQehFR' /* Destructive */)}
        </Button>
        <Button size="sm" variant="link">
          {_('4xruyt' /* Text Link */)}
        </Button>
      </View>
      <Separator />
      <Button size="sm">{_('MfwsOr' /* Small */)}</Button>
      <Button>{_('nltCrq' /* Standard button */)}</Button>
      <Button size="lg">{_('eaZXMd' /* Large */)}</Button>
      <View className="flex-row gap-2">
        <Button accessibilityLabel={_('0aRm7V' /* collect */)} size="icon" variant="secondary">
          <Icon as={HeartIcon} size={20} />
        </Button>
        <Button className="flex-1" disabled>
          {_('crNcNZ' /* Disabled */)}
        </Button>
        <Button className="flex-1" variant="outline">
          <Spinner size="sm" />
          <Button.Label>{_('gVahB8' /* In progress */)}</Button.Label>
        </Button>
      </View>
    </>
  );
}
