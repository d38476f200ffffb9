import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';

import { Button } from '@/components/ui/button';
import { Typography } from '@/components/ui/typography';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { Page } from '@/navigation/page';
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
  useAuthenticatedRoute(useOwnPath());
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
    <Page
      className="bg-muted-surface"
      avoidsKeyboard
      testID="profile-field-edit-shell"
      title={title}
      trailing={saveAction}
    >
      {children}
    </Page>
  );
}
