/*
 * Shows a button for each sample dialog, which opens it over the catalog. Every sample goes
 * through the same helper, which holds the open flag, draws the shared header and footer, and puts
 * the extra content between them. The samples have separate flags, so opening one does not touch
 * another.
 */
import { type ReactNode, useState } from 'react';

import { Button } from '@/components/ui/button';
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '@/components/ui/dialog';
import { Input } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';

type DemoProps = { name: string; title?: string; bare?: boolean; children?: ReactNode };

/**
 * Without a title the name serves as both button text and heading. With `bare` the close button is
 * hidden and a press on the overlay is ignored, which leaves the footer buttons.
 */
function Demo({ name, title = name, bare, children }: DemoProps) {
  // The dialog is controlled: "Go on" clears this flag directly, while closing from inside the
  // dialog has to come back through `onOpenChange`.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button onPress={() => setOpen(true)} size="sm" variant="secondary">
        {name}
      </Button>
      <Dialog onOpenChange={setOpen} open={isOpen}>
        <DialogContent
          accessibilityLabel={title}
          className="max-w-dialog"
          closeOnOverlayPress={!bare}
          hideClose={bare}
        >
          <DialogHeader>
            <DialogTitle>{title}</DialogTitle>
            <DialogDescription>{LONG_CHINESE}</DialogDescription>
          </DialogHeader>
          {children}
          <DialogFooter>
            <DialogClose asChild>
              <Button className="border-input!" variant="outline">
                Not now
              </Button>
            </DialogClose>
            <Button onPress={() => setOpen(false)}>Go on</Button>
          </DialogFooter>
        </DialogContent>
      </Dialog>
    </>
  );
}

/**
 * The last sample repeats both long texts twelve times to outgrow the screen.
 */
export function DialogStates() {
  return (
    <>
      <Demo name="Dialog with a close button" title={LONG_ENGLISH} />
      <Demo bare name="Dialog that only its buttons close" />
      <Demo name="Dialog with a field">
        <Input placeholder="New name" />
      </Demo>
      <Demo name="Dialog higher than the screen">
        <Typography>{`${LONG_ENGLISH}. ${LONG_CHINESE}。`.repeat(12)}</Typography>
      </Demo>
    </>
  );
}
