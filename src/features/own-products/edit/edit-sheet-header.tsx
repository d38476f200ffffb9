import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

type EditSheetHeaderProps = {
  title: string;
  canSave: boolean;
  isSaving: boolean;
  onCancel: () => void;
  onSave: () => void;
};

const ACTION = 'min-h-12 min-w-16 justify-center active:opacity-pressed';

export function EditSheetHeader({
  title,
  canSave,
  isSaving,
  onCancel,
  onSave,
}: EditSheetHeaderProps) {
  const { _ } = useLingui();
  const isOff = !canSave || isSaving;
  const save = _('jBG25x' /* Save */);
  return (
    <View className="flex-row items-center gap-2 px-panel-inset pb-2">
      <Pressable className={ACTION} hitSlop={8} onPress={onCancel} role="button">
        <Typography color="muted">{_('jxD-iQ' /* Cancel */)}</Typography>
      </Pressable>
      <Typography align="center" className="flex-1" role="heading" weight="bold">
        {title}
      </Typography>
      <Pressable
        {...ariaState({ busy: isSaving, disabled: isOff })}
        accessibilityLabel={save}
        className={cn(ACTION, 'items-end')}
        disabled={isOff}
        hitSlop={8}
        onPress={onSave}
        role="button"
      >
        {isSaving ? (
          <Spinner size="sm" />
        ) : (
          <Typography
            className={cn('text-content-brand', !canSave && 'opacity-disabled')}
            weight="semibold"
          >
            {save}
          </Typography>
        )}
      </Pressable>
    </View>
  );
}
