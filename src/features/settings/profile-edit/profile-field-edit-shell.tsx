import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '@/components/ui/button';
import { KeyboardAvoidingView } from '@/components/ui/keyboard-avoiding-view';
import { TitleBar } from '@/components/ui/title-bar';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useGoBack } from '@/navigation/go-back';
import { useOwnPath } from '@/navigation/route-params';

type ProfileFieldEditShellProps = {
  title: string;
  children: ReactNode;
} & (
  { hideSave: true } | { hideSave?: false; canSave: boolean; isSaving: boolean; onSave: () => void }
);

/** The frame of the editors for one part of the profile, with "Save" in its bar. */
export function ProfileFieldEditShell({ title, children, ...save }: ProfileFieldEditShellProps) {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  useAuthenticatedRoute(useOwnPath());
  const goBack = useGoBack();
  const saveAction = !save.hideSave && (
    <Button
      className="px-2"
      disabled={!save.canSave}
      onPress={save.onSave}
      pending={save.isSaving}
      size="sm"
      variant="ghost"
    >
      <Typography
        className={save.canSave ? 'text-primary' : 'text-foreground'}
        type="body-sm"
        weight="semibold"
      >
        {_('jBG25x' /* Save */)}
      </Typography>
    </Button>
  );
  return (
    <KeyboardAvoidingView
      className="flex-1 bg-muted-surface"
      style={{ paddingTop: top }}
      testID="profile-field-edit-shell"
    >
      <TitleBar onBack={goBack} title={title} trailing={saveAction} />
      {children}
    </KeyboardAvoidingView>
  );
}
