import { useLingui } from '@lingui/react';
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { Pressable, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { ScrollHeader, ScrollHeaderAction, ScrollHeaderPart } from '@/components/ui/scroll-header';
import { ShareIcon, type ShareIconProps } from '@/components/ui/share-icon';
import { showComingSoon } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { FEATURES } from '@/lib/feature-switches';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { type Section, SECTIONS } from './section-navigation';

type AnimatedHeaderProps = {
  /** From 0, over the pictures, to 1, a solid bar. */
  progress: SharedValue<number>;
  activeTab: Section;
  hasSizeSection: boolean;
  onBack: () => void;
  onScrollToSection: (section: Section) => void;
  onShare: () => void;
  onMore: () => void;
};

/** Buttons over the pictures, which become a bar with the sections of the page. */
export function AnimatedHeader({
  progress,
  activeTab,
  hasSizeSection,
  onBack,
  onScrollToSection,
  onShare,
  onMore,
}: AnimatedHeaderProps) {
  const { _ } = useLingui();
  const labels: Record<Section, string> = {
    product: _('h9S5XX' /* Product */),
    size: _('F3wXFx' /* Size */),
    outfit: _('HEcW_M' /* Looks */),
    detail: _('8By_Hf' /* Details */),
  };
  const tabs = (
    <ScrollHeaderPart className="h-9 flex-row justify-center gap-6" role="tablist">
      {SECTIONS.filter((section) => section !== 'size' || hasSizeSection).map((section) => {
        const isActive = section === activeTab;
        return (
          <Pressable
            aria-selected={isActive}
            className="items-center justify-center"
            hitSlop={{ top: 2, bottom: 10, left: 12, right: 12 }}
            key={section}
            onPress={() => onScrollToSection(section)}
            role="tab"
          >
            <Typography
              className={cn('text-sm', isActive ? 'text-primary' : 'text-muted-foreground')}
              weight={isActive ? 'bold' : 'normal'}
            >
              {labels[section]}
            </Typography>
            {isActive && <View className="absolute bottom-0.5 h-0.5 w-5 rounded-full bg-primary" />}
          </Pressable>
        );
      })}
    </ScrollHeaderPart>
  );
  return (
    <ScrollHeader below={tabs} progress={progress}>
      <ScrollHeaderAction
        accessibilityLabel={_('SmBcVU' /* Back */)}
        icon={CaretLeftIcon}
        onPress={onBack}
      />
      {FEATURES.productSearch ? (
        <SearchField progress={progress} />
      ) : (
        <View className="flex-1" pointerEvents="none" />
      )}
      {FEATURES.productFavorite && (
        <ScrollHeaderAction
          accessibilityLabel={_('a4Ta_V' /* Coming soon */)}
          icon={HeartIcon}
          onPress={showComingSoon}
        />
      )}
      {FEATURES.productShare && (
        <ScrollHeaderAction
          accessibilityLabel={_('HyJh51' /* Share */)}
          icon={ShareGlyph}
          onPress={onShare}
        />
      )}
      <ScrollHeaderAction
        accessibilityLabel={_('RzpL6g' /* More */)}
        icon={DotsThreeIcon}
        onPress={onMore}
      />
    </ScrollHeader>
  );
}

const ShareGlyph = (props: ShareIconProps) => <ShareIcon {...props} height={14.79} width={18} />;

/** A disc over the pictures, and a field in the solid bar. */
function SearchField({ progress }: Pick<AnimatedHeaderProps, 'progress'>) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const floating = useAnimatedStyle(() => ({ opacity: 1 - progress.get() }));
  const solid = useAnimatedStyle(() => ({ opacity: progress.get() }));
  const label = _('r6acDk' /* Search */);
  return (
    <Pressable
      accessibilityLabel={label}
      className="h-9 flex-1"
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={() => navigation.push('/search')}
      role="button"
    >
      <Animated.View className="absolute inset-y-0 right-1" style={floating}>
        <View className="size-9 items-center justify-center rounded-full bg-black/30">
          <Icon as={MagnifyingGlassIcon} className="text-media-foreground" size={20} />
        </View>
      </Animated.View>
      <Animated.View
        className="absolute inset-0 flex-row items-center gap-2 rounded-full bg-muted-surface/80 px-3"
        style={solid}
      >
        <Icon as={MagnifyingGlassIcon} className="text-muted-foreground" size={16} />
        <Typography className="text-sm text-muted-foreground">{label}</Typography>
      </Animated.View>
    </Pressable>
  );
}
