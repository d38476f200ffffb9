/*
 * Shows the phone's region in one line with a button beside it. It holds no state: the parent
 * supplies the text and the progress, and receives the taps. The button offers to apply a known
 * region, and otherwise to locate.
 */
import { useLingui } from '@lingui/react';
import { MapPinIcon } from 'phosphor-react-native/src/icons/MapPin';
import { View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

type LocationLineProps = {
  /** Empty until the place is known. */
  located: string;
  /**
   * Takes precedence over `located`: while it is true, the spinner and the locating text replace a
   * known region, and the button is disabled.
   */
  isLocating: boolean;
  onLocate: () => void;
  onApply: () => void;
};

/** Where the phone is, and the way to take that as the region. */
export function LocationLine({ located, isLocating, onLocate, onApply }: LocationLineProps) {
  const { _ } = useLingui();
  // An empty `located` falls through to the text for no location, and the button then calls
  // `onLocate` instead of `onApply`.
  return (
    <View className="mx-panel-inset min-h-14 flex-row items-center gap-2 rounded-lg bg-muted-surface px-3">
      {isLocating ? (
        <Spinner size="sm" />
      ) : (
        <Icon as={MapPinIcon} className="text-icon-secondary" />
      )}
      <View className="flex-1">
        <Typography className="text-xs text-muted-foreground">
          {_('lRNuJW' /* Current location */)}
        </Typography>
        <Typography className="text-sm" numberOfLines={1}>
          {isLocating ? _('tnfZzU' /* Locating */) : located || _('VfXqU-' /* No location yet */)}
        </Typography>
      </View>
      {located && !isLocating ? (
        <PillAction className="px-4 py-1.5" onPress={onApply} variant="primary">
          {_('0nfOmX' /* Apply */)}
        </PillAction>
      ) : (
        <PillAction className="bg-card px-4 py-1.5" disabled={isLocating} onPress={onLocate}>
          {_('_uYz4M' /* Locate */)}
        </PillAction>
      )}
    </View>
  );
}
