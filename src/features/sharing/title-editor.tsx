import { PencilSimpleIcon } from 'phosphor-react-native/src/icons/PencilSimple';
import { useRef, useState } from 'react';
import { Keyboard, Pressable, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { Icon } from '@/components/ui/icon';
import { Input } from '@/components/ui/input';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { cutText } from '@/lib/text-length';

type TitleEditorProps = {
  label: string;
  title: string;
  maxLength: number;
  isSaving: boolean;
  /** Hears only of titles that are not empty and differ from the last one. */
  onSubmit: (title: string) => void;
};

/** A title that is renamed where it stands. Leaving the field is enough. */
export function TitleEditor({ label, title, maxLength, isSaving, onSubmit }: TitleEditorProps) {
  const [text, setText] = useState<string | null>(null);
  // The return key commits, and the loss of focus that follows must not do so again.
  const isCommitted = useRef(false);

  const edit = () => {
    isCommitted.current = false;
    setText(title);
  };
  const commit = (typed = text) => {
    if (isCommitted.current) return;
    isCommitted.current = true;
    setText(null);
    // What the server gave may be longer than the field takes; only an edit makes it shorter.
    if (typed === null || typed === title) return;
    const wanted = cutText(typed.trim(), maxLength);
    if (wanted !== '' && wanted !== title) onSubmit(wanted);
  };

  return (
    <View className="mx-panel-inset min-h-12 flex-row items-center gap-3 rounded-card-tight bg-muted-surface px-3">
      <Typography color="muted" type="body-xs">
        {label}
      </Typography>
      {text === null ? (
        <Pressable
          {...ariaState({ busy: isSaving })}
          accessibilityLabel={`${label}: ${title}`}
          className="min-h-12 min-w-0 flex-1 flex-row items-center gap-2 py-2 active:opacity-pressed"
          onPress={edit}
          role="button"
        >
          <Typography className="min-w-0 flex-1" numberOfLines={2} type="body-sm">
            {title}
          </Typography>
          {isSaving ? (
            <Spinner size="sm" />
          ) : (
            <Icon as={PencilSimpleIcon} className="text-muted-foreground" size={14} />
          )}
        </Pressable>
      ) : (
        <Input
          accessibilityLabel={label}
          autoFocus
          className="flex-1"
          maxLength={Math.max(maxLength, title.length)}
          onBlur={() => commit()}
          onChangeText={setText}
          onSubmitEditing={({ nativeEvent }) => {
            commit(nativeEvent.text);
            Keyboard.dismiss();
          }}
          returnKeyType="done"
          selectTextOnFocus
          submitBehavior="submit"
          value={text}
          variant="bare"
        />
      )}
    </View>
  );
}
