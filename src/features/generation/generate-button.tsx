import { useLingui } from '@lingui/react';
import { SparkleIcon } from 'phosphor-react-native/src/icons/Sparkle';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';

import { getGalleryGenerationRemainingUses } from './template-editor-model';

type GenerateButtonProps = {
  label: string;
  /** Null where there is only room for the words. */
  icon?: IconGlyph | null;
  /** A quieter second line, such as `GenerateNote`. */
  note?: ReactNode;
  busy: boolean;
  disabled: boolean;
  accessibilityLabel: string;
  onPress: () => void;
  contentTestID?: string;
  className?: string;
};

/** Starts a generation, and says what that takes. */
export function GenerateButton({
  label,
  icon = SparkleIcon,
  note,
  busy,
  disabled,
  accessibilityLabel,
  onPress,
  contentTestID,
  className,
}: GenerateButtonProps) {
  const { _ } = useLingui();
  return (
    <Button
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ busy }}
      className={cn(
        // As high as with two lines, so that nothing moves while the second one comes or goes.
        'min-h-13 min-w-20 rounded-full bg-action-neutral! px-5 py-1.5',
        busy && 'opacity-100!',
        className,
      )}
      disabled={disabled || busy}
      onPress={onPress}
    >
      {busy ? (
        <>
          <Spinner size="sm" testID="template-generation-spinner" />
          <Button.Label>{_('7gHFx4' /* Creating */)}</Button.Label>
        </>
      ) : (
        <View className="shrink items-center" testID={contentTestID}>
          <View className="flex-row items-center gap-1.5">
            {icon && <Icon as={icon} size={18} weight="fill" />}
            <Button.Label numberOfLines={1}>{label}</Button.Label>
          </View>
          {note}
        </View>
      )}
    </Button>
  );
}

export const GenerateNote = ({ children, testID }: { children: ReactNode; testID?: string }) => (
  <Button.Label
    className="text-xs-meta font-normal tabular-nums opacity-70"
    numberOfLines={1}
    testID={testID}
  >
    {children}
  </Button.Label>
);

/** How often the user can still generate, as texts for the button and for the screen reader. */
export function useRemainingUses(quote: { balance: number; cost: number }) {
  const { _ } = useLingui();
  const remainingUses = getGalleryGenerationRemainingUses(quote);
  return remainingUses === null
    ? {
        note: _('Fk-78J' /* No use deducted */),
        action: _('WjQtpd' /* Generate, no use deducted */),
      }
    : {
        note: _('tO7f8x' /* {remainingUses} uses left */, { remainingUses }),
        action: _('Z6Q0yZ' /* Generate, uses left: {remainingUses} */, { remainingUses }),
      };
}
