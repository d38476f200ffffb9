/*
 * Draws two picture cards side by side, each starting a different way of making something. The
 * first hands an intent to beginCreation, while the second pushes the meme route through guarded
 * navigation. ToolCard holds the look and the accessibility that both share.
 */
import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { Image } from '@/components/ui/image';
import { beginCreation } from '@/features/creation/begin-creation';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import printPicture from '../../../assets/images/home-tools/tool-card-print.webp';
import memePicture from '../../../assets/images/home-tools/tool-card-text-meme.webp';

/** The two ways into making something. Their pictures carry the whole look. */
export function ActionButtonsRow() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  return (
    <View className="flex-row items-start gap-3" testID="home-action-buttons">
      <ToolCard
        hint={_('H1Xzk9' /* Put your art on clothes and more */)}
        label={_('FJd72p' /* Made to order */)}
        onPress={() => beginCreation({ intent: 'customize-product' })}
        source={printPicture}
        testID="home-tool-card-quick-design"
      />
      <ToolCard
        hint={_('qP_jPF' /* Make a meme from your words */)}
        label={_('Q_fLka' /* Make a meme */)}
        onPress={() => navigation.push('/meme')}
        source={memePicture}
        testID="home-tool-card-text-meme"
      />
    </View>
  );
}

type ToolCardProps = {
  label: string;
  hint: string;
  /**
   * The number that the bundler gives for an imported picture, not an address.
   */
  source: number;
  onPress: () => void;
  testID: string;
};

/**
 * The label and the hint are not drawn; they only reach assistive technology. Sighted users have
 * just the picture to go by, so a change of wording may need a new picture too. The image is
 * fitted whole into the banner shape and lets touches through to the card.
 */
function ToolCard({ label, hint, source, onPress, testID }: ToolCardProps) {
  return (
    <Pressable
      accessibilityHint={hint}
      accessibilityLabel={label}
      className="aspect-banner flex-1 overflow-hidden rounded-md active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={testID}
    >
      <Image
        className="pointer-events-none size-full"
        contentFit="contain"
        imageDelivery="source"
        source={source}
        testID={`${testID}-image`}
      />
    </Pressable>
  );
}
