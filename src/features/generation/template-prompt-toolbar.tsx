import { useLingui } from '@lingui/react';
import { ArrowCounterClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowCounterClockwise';
import { PencilSimpleIcon } from 'phosphor-react-native/src/icons/PencilSimple';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

/** "quick" changes single inputs, "free" the whole text of the prompt. */
export type PromptMode = 'quick' | 'free';

type TemplatePromptToolbarProps = {
  mode: PromptMode;
  hasPromptTemplate?: boolean;
  hidePromptEditor?: boolean;
  onReset: () => void;
  onToggleMode: () => void;
  className?: string;
};

/** The first row of a prompt panel. */
export function TemplatePromptToolbar({
  mode,
  hasPromptTemplate = true,
  hidePromptEditor = false,
  onReset,
  onToggleMode,
  className,
}: TemplatePromptToolbarProps) {
  const { _ } = useLingui();
  const isFree = mode === 'free';
  const title = !hasPromptTemplate
    ? _('OG9nL1' /* Fill in the details */)
    : isFree
      ? _('6me6xN' /* Full prompt */)
      : _('eE65OY' /* Edit highlighted parts */);
  return (
    <View
      className={cn('min-h-12 flex-row items-center py-1', className)}
      testID="template-editor-prompt-toolbar"
    >
      <Typography className="flex-1 text-sm" weight="bold">
        {title}
      </Typography>
      {hasPromptTemplate && (
        <Button
          accessibilityLabel={_('CjkzAN' /* Restore default prompt */)}
          // Its icon ends where the text below does.
          className={cn('size-12', hidePromptEditor && '-mr-3.5')}
          onPress={onReset}
          size="icon"
          variant="ghost"
        >
          <Icon as={ArrowCounterClockwiseIcon} size={20} />
        </Button>
      )}
      {!hidePromptEditor && (
        <Button
          accessibilityLabel={
            isFree
              ? _('YKHxCp' /* Back to quick edit */)
              : _('tIumK7' /* Write the full prompt yourself */)
          }
          className="-mr-2 min-h-12 gap-1 px-2"
          onPress={onToggleMode}
          size="sm"
          variant="ghost"
        >
          <Icon as={PencilSimpleIcon} size={16} />
          <Button.Label>
            {isFree ? _('VYIQru' /* Quick edit */) : _('O_RZf9' /* Full edit */)}
          </Button.Label>
        </Button>
      )}
    </View>
  );
}
