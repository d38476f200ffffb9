/*
 * An app bar for searching, with a way back, the text field and a button that submits. The caller
 * owns the text: the button sends the current `value`, while the keyboard's search key sends the
 * text of its own event, both to the same `onSubmit`.
 */
import { useLingui } from '@lingui/react';
import { Pressable } from 'react-native';

import { AppBar } from './app-bar';
import { BackAction } from './back-action';
import { SearchField, type SearchFieldProps } from './search-field';
import { Typography } from './typography';

/**
 * Here `onSubmit` is required, which also makes the field keep the keyboard open after a submit.
 */
type SearchAppBarProps = SearchFieldProps & {
  onBack: () => void;
  onSubmit: (text: string) => void;
};

/**
 * Taken out of `field` so that it defaults to true here, against false in `SearchField`.
 */
export function SearchAppBar({ onBack, autoFocus = true, ...field }: SearchAppBarProps) {
  const { _ } = useLingui();
  const search = _('r6acDk' /* Search */);
  return (
    <AppBar className="gap-1" testID={`${field.testID}-app-bar`}>
      <BackAction onPress={onBack} />
      <SearchField autoFocus={autoFocus} {...field} />
      <Pressable
        accessibilityLabel={search}
        className="min-h-12 min-w-12 items-end justify-center pl-1 active:opacity-pressed"
        onPress={() => field.onSubmit(field.value)}
        role="button"
      >
        <Typography className="text-sm text-content-brand" weight="semibold">
          {search}
        </Typography>
      </Pressable>
    </AppBar>
  );
}
