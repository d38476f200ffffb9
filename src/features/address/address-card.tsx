import { useLingui } from '@lingui/react';
import { CheckCircleIcon } from 'phosphor-react-native/src/icons/CheckCircle';
import { CopyIcon } from 'phosphor-react-native/src/icons/Copy';
import { PencilSimpleIcon } from 'phosphor-react-native/src/icons/PencilSimple';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { Pressable, View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { ChoiceMark } from '@/components/ui/choice-row';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { AddressLines } from './address-lines';
import { ADDRESS_LABELS } from './labels';
import type { Address } from './schema';

type AddressCardProps = {
  address: Address;
  selected: boolean;
  /** A control without a handler is not shown. */
  onPress?: () => void;
  onToggleDefault?: () => void;
  onDelete?: () => void;
  onCopy?: () => void;
  onEdit?: () => void;
};

export function AddressCard({
  address,
  selected,
  onPress,
  onToggleDefault,
  onDelete,
  onCopy,
  onEdit,
}: AddressCardProps) {
  const { _ } = useLingui();
  const { label } = address;
  const known = ADDRESS_LABELS.find((offered) => offered.label === label);
  const of = `${address.receiverName}, ${address.detailAddress}`;
  return (
    <View
      className={cn(
        'rounded-card-compact border border-border bg-card',
        selected && 'border-stroke-selected-brand',
      )}
      testID="address-card"
    >
      <Pressable
        aria-selected={selected}
        className="flex-row items-center gap-3 p-panel-inset active:opacity-pressed"
        disabled={!onPress}
        onPress={onPress}
        role={onPress ? 'button' : undefined}
      >
        <AddressLines address={address}>
          {label && (
            <Badge variant="brand">
              <Badge.Label numberOfLines={1}>{known ? _(known.text) : label}</Badge.Label>
            </Badge>
          )}
        </AddressLines>
        {selected && (
          <Icon as={CheckCircleIcon} className="text-content-brand" size={24} weight="fill" />
        )}
      </Pressable>
      <View className="mx-panel-inset flex-row flex-wrap justify-between border-t border-border">
        {onToggleDefault && (
          <DefaultMark isDefault={address.isDefault} of={of} onPress={onToggleDefault} />
        )}
        <View className="-mr-1.5 ml-auto flex-row">
          <CardAction
            icon={TrashIcon}
            label={_('tGxdbR' /* Delete */)}
            of={of}
            onPress={onDelete}
          />
          <CardAction icon={CopyIcon} label={_('94fTVg' /* Copy */)} of={of} onPress={onCopy} />
          <CardAction
            icon={PencilSimpleIcon}
            label={_('tgKp_a' /* Edit */)}
            of={of}
            onPress={onEdit}
          />
        </View>
      </View>
    </View>
  );
}

type DefaultMarkProps = Pick<CardActionProps, 'of'> & { isDefault: boolean; onPress: () => void };

function DefaultMark({ isDefault, of, onPress }: DefaultMarkProps) {
  const { _ } = useLingui();
  const label = isDefault ? _('mltH0N' /* Default */) : _('kBylJE' /* Set as default */);
  return (
    <Pressable
      accessibilityLabel={`${label}, ${of}`}
      aria-checked={isDefault}
      className="min-h-12 flex-row items-center gap-2 active:opacity-pressed"
      onPress={onPress}
      role="checkbox"
    >
      <ChoiceMark selected={isDefault} />
      <Typography
        className={cn('text-sm text-muted-foreground', isDefault && 'text-content-brand')}
        weight={isDefault ? 'semibold' : 'normal'}
      >
        {label}
      </Typography>
    </Pressable>
  );
}

type CardActionProps = {
  icon: IconGlyph;
  label: string;
  /** The address that it is about, for those who only hear the button. */
  of: string;
  onPress?: () => void;
};

function CardAction({ icon, label, of, onPress }: CardActionProps) {
  if (!onPress) return null;
  return (
    <Pressable
      accessibilityLabel={`${label}, ${of}`}
      className="min-h-12 flex-row items-center gap-1 px-1.5 active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <Icon as={icon} className="text-icon-secondary" size={16} />
      <Typography className="text-sm text-muted-foreground">{label}</Typography>
    </Pressable>
  );
}
