/*
 * Opens bottom sheets with different heights, contents and looks, and lists under each button how
 * its sheet has ended. `Demo` owns the open flag and the list of endings, passes the remaining
 * settings to the sheet, and calls its children as a function with the setter, so content can
 * close or reopen the sheet around it. Because each `Demo` has its own state, one can be nested in
 * another to stack two sheets.
 */
import { useRouter } from 'expo-router';
import { type ComponentProps, type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { showAlert } from '@/components/ui/alert-dialog';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Input } from '@/components/ui/input';
import { FlashList } from '@/components/ui/list';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * Gives "Row 1" to "Row 40"; the texts are unique and also serve as keys.
 */
const ROWS = Array.from({ length: 40 }, (_, index) => `Row ${index + 1}`);

/**
 * Leaves out the props that `Demo` sets itself. The settings are spread last onto the sheet, so
 * without this a caller could replace the handlers or the open flag.
 */
type SheetSettings = Omit<
  ComponentProps<typeof BottomSheet>,
  'accessibilityLabel' | 'visible' | 'onClose' | 'onDismissed' | 'children'
>;

type DemoProps = SheetSettings & {
  name: string;
  /**
   * Optional, and called with `?.`, so a sheet without content of its own still gets the heading
   * and Done.
   */
  children?: (setOpen: (open: boolean) => void) => ReactNode;
};

/** A button that opens a sheet, and the endings that the sheet has reported. */
function Demo({ name, children, ...settings }: DemoProps) {
  const [isOpen, setOpen] = useState(false);
  const [endings, setEndings] = useState<string[]>([]);
  const add = (ending: string) => setEndings((earlier) => [...earlier, ending]);
  const close = () => setOpen(false);
  return (
    <View className="gap-1">
      <Button onPress={() => setOpen(true)} size="sm" variant="secondary">
        {name}
      </Button>
      {endings.length > 0 && (
        <Typography color="muted" type="body-xs">
          {endings.join(', ')}
        </Typography>
      )}
      <BottomSheet
        accessibilityLabel={name}
        onClose={() => {
          // Recorded only here, so the Done button, which calls `close` directly, adds no such
          // entry. The flag must still be cleared, since the sheet's visibility follows it.
          add('closed by the user');
          close();
        }}
        onDismissed={() => add('dismissed')}
        visible={isOpen}
        {...settings}
      >
        <View
          className="shrink gap-4 px-4 pb-4"
          style={{ paddingTop: settings.handle === false ? 24 : 0 }}
        >
          <Typography className="text-lg" role="heading" weight="bold">
            {name}
          </Typography>
          {children?.(setOpen)}
          <Button onPress={close}>Done</Button>
        </View>
      </BottomSheet>
    </View>
  );
}

/**
 * Each press doubles the text, 1, 2, 4, 8 copies and so on, to watch the sheet grow with its
 * content. Only the text scrolls; the button stays outside the scroll view.
 */
function GrowingText() {
  const [lines, setLines] = useState(1);
  return (
    <>
      <BottomSheetScrollView>
        <Typography>{`${LONG_ENGLISH}. ${LONG_CHINESE}。`.repeat(lines)}</Typography>
      </BottomSheetScrollView>
      <Button onPress={() => setLines(lines * 2)} variant="secondary">
        More text
      </Button>
    </>
  );
}

/**
 * Pushes a route without closing the sheet first, so its open flag stays true while the other
 * screen is shown.
 */
function WayOut() {
  const router = useRouter();
  return (
    <>
      <Input placeholder="Name" />
      <Button onPress={() => router.push('/settings/ui-catalog')} variant="outline">
        Open another screen
      </Button>
    </>
  );
}

/**
 * The single action has no handler, so answering leaves the open flags of both sheets untouched.
 */
const askSomething = () =>
  showAlert({ title: 'Close both sheets?', actions: [{ label: 'Not yet', style: 'cancel' }] });

const Row = ({ name }: { name: string }) => <Typography className="py-2">{name}</Typography>;

/**
 * Passed to `Demo` as the children function itself and ignores the setter. It mounts all forty
 * rows, unlike the `FlashList` sample, which recycles its rows.
 */
const rows = () => (
  <BottomSheetScrollView>
    {ROWS.map((row) => (
      <Row key={row} name={row} />
    ))}
  </BottomSheetScrollView>
);

export function BottomSheetStates() {
  return (
    <>
      <State name="Height">
        <Demo name="As high as its content">{() => <GrowingText />}</Demo>
        <Demo maxContentHeight={400} name="A list with a greatest height">
          {rows}
        </Demo>
        <Demo name="78% of the window" snapPoint="78%">
          {() => <FlashList data={ROWS} renderItem={({ item }) => <Row name={item} />} />}
        </Demo>
      </State>
      <State name="Use">
        <Demo name="A field above the keyboard">{() => <Input placeholder="Name" />}</Demo>
        <Demo name="A screen over the sheet">{() => <WayOut />}</Demo>
        <Demo name="Opened again on its way down">
          {(setOpen) => (
            <Button
              onPress={() => {
                // Closing has to be rendered before the sheet is opened again. If both calls stood
                // in the same handler, React would batch them and the flag would simply stay true.
                setOpen(false);
                setTimeout(() => setOpen(true), 100);
              }}
              variant="secondary"
            >
              Close and open
            </Button>
          )}
        </Demo>
        <Demo name="A sheet over a sheet">
          {() => (
            <Demo dimOpacity={0.35} name="The second sheet">
              {() => <Button onPress={askSomething}>Ask something</Button>}
            </Demo>
          )}
        </Demo>
        <Demo draggable={false} handle={false} name="Not to be dragged" />
      </State>
      <State name="Look">
        <Demo backdrop="blur" name="Blurred backdrop" />
        <Demo
          floatingAccessory={() => (
            <View className="mb-4 h-60 w-44 self-center rounded-card bg-art-tint" />
          )}
          name="A picture floating above"
        />
      </State>
    </>
  );
}
