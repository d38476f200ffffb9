/*
 * Shows a row with the small cover and title of the template, and a dialog with the same cover in
 * large. A press on the cover closes the keyboard and opens the dialog, which closes again through
 * the same local state. The row's classes are exported so that a placeholder can take up the same
 * space.
 */
import { useLingui } from '@lingui/react';
import { ArrowsOutSimpleIcon } from 'phosphor-react-native/src/icons/ArrowsOutSimple';
import { useState } from 'react';
import { Keyboard, Pressable, ScrollView, useWindowDimensions, View } from 'react-native';

import { DialogDescription, DialogTitle } from '@/components/ui/dialog';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import type { GalleryTemplate } from '@/features/gallery/templates/schema';

import { ClosableDialog } from '../closable-dialog';

/** The frame of the row, which is as high before the template is there. */
export const REFERENCE_CARD =
  'min-h-18 flex-row items-center gap-3 border-b border-border px-page-gutter pb-1.75';

/** Says which template this is. Its cover can be seen larger. */
export function TemplateReferenceHeader({ template }: { template: GalleryTemplate }) {
  // The cover's button has no visible text, so its translated label names the template by its
  // title.
  const { _ } = useLingui();
  // Follows the window, so the dialog's width adapts when the device is turned. It leaves 32 in
  // total at the sides and stops growing at 420: a window 390 wide gives 358, and one 800 wide
  // gives 420 instead of 768.
  const window = useWindowDimensions();
  // Belongs to this mounted header and not to the editor's store, so looking at the cover leaves
  // the edited values alone and a new mount begins closed.
  const [isOpen, setOpen] = useState(false);
  // The id goes into the recycling keys of both pictures, with a different prefix for each, so
  // that the thumbnail and the preview don't share a key although their source is the same. A
  // missing or empty description leaves its element out, and the title then stands alone under the
  // cover.
  const { id, title, cover, description } = template;
  return (
    <>
      <View className={REFERENCE_CARD} testID="template-editor-reference-card">
        <Pressable
          accessibilityLabel={_('v_ofBJ' /* See the cover of {0} */, { 0: title })}
          className="size-12 active:opacity-pressed"
          onPress={() => {
            // A text field of the editor may still have the focus when the cover is pressed.
            // Without this the keyboard could stay up and take room from the dialog.
            Keyboard.dismiss();
            setOpen(true);
          }}
          role="button"
        >
          <Image
            accessible={false}
            containerClassName="size-full rounded-md border border-border"
            imageDelivery="thumbnail"
            recyclingKey={`template-reference-${id}`}
            source={cover}
          />
          <View className="absolute -right-1 -bottom-1 size-5 items-center justify-center rounded-full border border-border bg-popover">
            <Icon as={ArrowsOutSimpleIcon} size={11} weight="bold" />
          </View>
        </Pressable>
        <View className="flex-1">
          <Typography color="muted" type="body-xs">
            {_('Zf8Ei3' /* Based on */)}
          </Typography>
          <Typography numberOfLines={1} weight="bold">
            {title}
          </Typography>
        </View>
      </View>
      <ClosableDialog
        accessibilityLabel={title}
        closeLabel={_('kMcDU_' /* Close the cover */)}
        onOpenChange={setOpen}
        open={isOpen}
        testID="template-reference-preview-dialog"
        width={Math.min(window.width - 32, 420)}
      >
        <ScrollView
          alwaysBounceVertical={false}
          className="grow-0"
          showsVerticalScrollIndicator={false}
        >
          <Image
            accessibilityLabel={title}
            className="aspect-square w-full bg-media-preview-canvas"
            contentFit="contain"
            imageDelivery="preview"
            recyclingKey={`template-reference-preview-${id}`}
            source={cover}
            testID="template-reference-preview-image"
          />
          <View className="gap-1 p-panel-inset" testID="template-reference-preview-caption">
            <DialogTitle className="pr-0 text-left" testID="template-reference-preview-title">
              {title}
            </DialogTitle>
            {description ? (
              <DialogDescription
                className="text-left"
                testID="template-reference-preview-description"
              >
                {description}
              </DialogDescription>
            ) : null}
          </View>
        </ScrollView>
      </ClosableDialog>
    </>
  );
}
