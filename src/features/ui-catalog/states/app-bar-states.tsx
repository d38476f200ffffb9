/*
 * Shows app bars built by hand from actions and text, then title bars that take the title and the
 * side actions as props. The samples cover edge alignment, a bar over a dark canvas, a replaced
 * leading action and a long title next to a trailing one. Nothing here holds state or navigates.
 */
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { View } from 'react-native';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { Icon } from '@/components/ui/icon';
import { TitleBar } from '@/components/ui/title-bar';
import { Typography } from '@/components/ui/typography';
import { LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Given as `onBack` so that pressing the arrow leaves the catalog where it is.
 */
const doNothing = () => {};

/**
 * In the first sample the negative margin widens the bar past its container, and the strip below,
 * inset by the page gutter, gives an edge to compare the icons with. The title's `flex-1` takes
 * the spare width and pushes the later actions to the far side. Over the picture, the `!` in
 * `bg-media-scrim!` makes that background important, so it wins over a competing one.
 */
export function AppBarStates() {
  return (
    <>
      <State name="Actions at both edges line up with the content">
        <View className="-mx-4">
          <AppBar>
            <AppBarAction accessibilityLabel="Back" edge="leading">
              <Icon as={CaretLeftIcon} size={24} />
            </AppBarAction>
            <Typography className="flex-1" numberOfLines={1} weight="bold">
              {LONG_ENGLISH}
            </Typography>
            <AppBarAction accessibilityLabel="Search">
              <Icon as={MagnifyingGlassIcon} size={24} />
            </AppBarAction>
            <AppBarAction accessibilityLabel="More" disabled edge="trailing">
              <Icon as={DotsThreeIcon} size={24} />
            </AppBarAction>
          </AppBar>
          <View className="mx-page-gutter h-6 bg-card" />
        </View>
      </State>
      <State name="Over a picture">
        <AppBar className="bg-media-preview-canvas">
          <AppBarAction accessibilityLabel="Back" className="bg-media-scrim!">
            <Icon as={CaretLeftIcon} className="text-media-foreground" size={24} />
          </AppBarAction>
        </AppBar>
      </State>
      <State name="Title bar">
        <TitleBar onBack={doNothing} title="Account and security" />
      </State>
      <State name="A cross in place of the arrow">
        <TitleBar
          leading={
            <AppBarAction accessibilityLabel="Close" edge="leading">
              <Icon as={XIcon} size={24} />
            </AppBarAction>
          }
          title="New post"
        />
      </State>
      <State name="A long title beside an action">
        <TitleBar
          onBack={doNothing}
          title={LONG_ENGLISH}
          trailing={
            <AppBarAction accessibilityLabel="Search" edge="trailing">
              <Icon as={MagnifyingGlassIcon} size={24} />
            </AppBarAction>
          }
        />
      </State>
    </>
  );
}
