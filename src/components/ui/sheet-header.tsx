import { useLingui } from '@lingui/react';
import { XIcon } from 'phosphor-react-native/src/icons/X';
import { Pressable, View, type ViewProps } from 'react-native';

import { cn } from './class-names';
import { Icon } from './icon';
import { Typography } from './typography';

export type SheetHeaderProps = Omit<ViewProps, 'children'> & {
  title: string;
  /** A second, quieter line. */
  description?: string;
  /** Without it there is no cross, for sheets that are closed in other ways. */
  onClose?: () => void;
  closeLabel?: string;
  closeTestID?: string;
  align?: 'start' | 'center';
  /** For a larger cross, which has no disc behind it. */
  crossSize?: number;
};

/** The first row of a sheet: what it is about, and the cross that closes it. */
export function SheetHeader({
  title,
  description,
  onClose,
  closeLabel,
  closeTestID,
  align = 'start',
  crossSize,
  className,
  ...props
}: SheetHeaderProps) {
  const { _ } = useLingui();
  const isCentred = align === 'center';
  return (
    <View
      className={cn('min-h-12 flex-row items-center gap-2 px-panel-inset pb-2', className)}
      {...props}
    >
      {/* As wide as the cross, so that the title stands in the middle of the sheet. */}
      {isCentred && onClose && <View className="w-8" />}
      <View className="flex-1">
        <Typography align={align} className="text-lg" role="heading" weight="bold">
          {title}
        </Typography>
        {description && (
          <Typography align={align} className="text-sm text-muted-foreground">
            {description}
          </Typography>
        )}
      </View>
      {onClose && (
        <Pressable
          accessibilityLabel={closeLabel ?? _('GS2Ofk' /* Close */)}
          className={cn(
            'size-8 items-center justify-center rounded-full active:opacity-pressed',
            !crossSize && 'bg-muted-surface',
          )}
          hitSlop={crossSize ? 6 : 8}
          onPress={onClose}
          role="button"
          testID={closeTestID}
        >
          {crossSize ? (
            <Icon as={XIcon} size={crossSize} />
          ) : (
            <Icon as={XIcon} className="text-muted-foreground" size={16} weight="bold" />
          )}
        </Pressable>
      )}
    </View>
  );
}
