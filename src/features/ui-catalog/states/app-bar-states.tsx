import { CaretLeft } from 'phosphor-react-native/src/icons/CaretLeft';
import { DotsThree } from 'phosphor-react-native/src/icons/DotsThree';
import { MagnifyingGlass } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { View } from 'react-native';

import { AppBar, AppBarAction } from '../../app-bar';
import { Icon } from '../../icon';
import { SettingsHeader } from '../../settings-header';
import { Typography } from '../../typography';
import { LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

const doNothing = () => {};

export function AppBarStates() {
  return (
    <>
      <State name="Actions at both edges line up with the content">
        <View className="-mx-4">
          <AppBar>
            <AppBarAction accessibilityLabel="Back" edge="leading">
              <Icon as={CaretLeft} size={24} />
            </AppBarAction>
            <Typography className="flex-1" numberOfLines={1} weight="bold">
              {LONG_ENGLISH}
            </Typography>
            <AppBarAction accessibilityLabel="Search">
              <Icon as={MagnifyingGlass} size={24} />
            </AppBarAction>
            <AppBarAction accessibilityLabel="More" disabled edge="trailing">
              <Icon as={DotsThree} size={24} />
            </AppBarAction>
          </AppBar>
          <View className="bg-card mx-page-gutter h-6" />
        </View>
      </State>
      <State name="Over a picture">
        <AppBar className="bg-media-preview-canvas">
          <AppBarAction accessibilityLabel="Back" className="bg-media-scrim!">
            <Icon as={CaretLeft} className="text-media-foreground" size={24} />
          </AppBarAction>
        </AppBar>
      </State>
      <State name="Settings header">
        <SettingsHeader onBack={doNothing} title="Account and security" />
      </State>
      <State name="Settings header with a long title">
        <SettingsHeader onBack={doNothing} title={LONG_ENGLISH} />
      </State>
    </>
  );
}
