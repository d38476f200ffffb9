import { useLingui } from '@lingui/react';
import { TrashIcon } from 'phosphor-react-native/src/icons/Trash';
import { useState } from 'react';
import { View } from 'react-native';

import { confirm } from '@/components/ui/alert-dialog';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Input } from '@/components/ui/input';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import type { DraftIndexEntry } from '@/features/quick-design/drafts/draft-schema';
import { deleteDraft, renameDraft } from '@/features/quick-design/drafts/draft-storage';

import { DraftThumbnail } from './draft-thumbnail';

type DraftManageSheetProps = {
  /** Without one, the sheet is closed. */
  draft: DraftIndexEntry | undefined;
  category: string;
  onClose: () => void;
  onUpdated: () => void;
};

export function DraftManageSheet({ draft, category, onClose, onUpdated }: DraftManageSheetProps) {
  const { _ } = useLingui();
  // While the sheet closes, it still shows its draft.
  const [shown, setShown] = useState(draft);
  if (draft && draft !== shown) setShown(draft);
  return (
    <BottomSheet
      accessibilityLabel={_('uH0UBb' /* Manage draft */)}
      handle
      onClose={onClose}
      visible={draft !== undefined}
    >
      {shown && (
        // The second tap of a double tap would do everything once more.
        <View collapsable={false} pointerEvents={draft ? 'auto' : 'none'}>
          <ManageForm
            category={category}
            draft={shown}
            key={shown.id}
            onClose={onClose}
            onUpdated={onUpdated}
          />
        </View>
      )}
    </BottomSheet>
  );
}

type ManageFormProps = Omit<DraftManageSheetProps, 'draft'> & { draft: DraftIndexEntry };

function ManageForm({ draft, category, onClose, onUpdated }: ManageFormProps) {
  const { _ } = useLingui();
  const [name, setName] = useState(draft.name);
  const change = (act: () => void, done?: string) => {
    try {
      act();
    } catch {
      return showError(_('J1xH0x' /* Your phone is full. Free up space. */));
    }
    onUpdated();
    onClose();
    if (done) showToast(done);
  };
  const save = (typed: string) => {
    const changed = typed.trim();
    if (!changed || changed === draft.name) return onClose();
    change(() => renameDraft(draft.id, changed), _('AKcOos' /* Renamed */));
  };
  const confirmDelete = () =>
    confirm({
      title: _('qm72hp' /* Delete this draft? */),
      message: _('QTlEu_' /* It can't be restored afterwards */),
      label: _('tGxdbR' /* Delete */),
      isDestructive: true,
      onConfirm: () => change(() => deleteDraft(draft.id)),
    });
  const nameLabel = _('dPFzX1' /* Name */);
  return (
    <View className="gap-4 px-panel-inset pb-4">
      <View className="flex-row items-center gap-3">
        <View className="size-14">
          <DraftThumbnail draft={draft} />
        </View>
        <View className="flex-1">
          <Typography className="text-lg" role="heading" weight="bold">
            {_('uH0UBb' /* Manage draft */)}
          </Typography>
          <Typography className="text-sm text-muted-foreground" numberOfLines={1}>
            {category}
          </Typography>
        </View>
      </View>
      <View className="gap-2">
        <Typography className="text-sm" weight="medium">
          {nameLabel}
        </Typography>
        <Input
          accessibilityLabel={nameLabel}
          onChangeText={setName}
          onSubmitEditing={({ nativeEvent }) => save(nativeEvent.text)}
          placeholder={_('DZO27C' /* Enter name... */)}
          returnKeyType="done"
          submitBehavior="submit"
          value={name}
        />
      </View>
      <View className="flex-row gap-3">
        <Button className="flex-1" onPress={() => save(name)}>
          {_('jBG25x' /* Save */)}
        </Button>
        <Button
          accessibilityLabel={_('tGxdbR' /* Delete */)}
          onPress={confirmDelete}
          size="icon"
          variant="outline"
        >
          <Icon as={TrashIcon} className="text-destructive" />
        </Button>
      </View>
    </View>
  );
}
