import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { Textarea } from '@/components/ui/input';
import { PillAction } from '@/components/ui/pill-action';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { cutText } from '@/lib/text-length';
import { readClipboard } from '@/platform/clipboard';

import { useParseAddress } from '../mutations';
import type { ParsedAddress } from '../schema';
import { type AddressForm, fillIn, fillInRegion, REGION, sinceNow } from './address-form';

/** No address is longer, and pasting a whole book would freeze the text field for seconds. */
const LONGEST = 2000;

/** Takes a text that somebody has sent, and lets the server find the address in it. */
export function PasteBox({ form }: { form: AddressForm }) {
  const { _ } = useLingui();
  const [text, setText] = useState('');
  const [hasFocus, setHasFocus] = useState(false);
  const { mutateAsync: parse, isPending } = useParseAddress();

  const detect = async (pasted: string) => {
    const isUntouched = sinceNow(form);
    try {
      const found = await parse({ text: pasted.trim() });
      if (isAddress(found)) return takeOver(form, found, isUntouched);
      const nothing = _('G809BS' /* No address found in the text, please fill it in yourself */);
      showToast({ text: nothing, preset: 'info' });
    } catch {
      const failed = _('eW4N5T' /* Detection failed, please try again */);
      showError(failed);
    }
  };
  const paste = async () => {
    const copied = cutText(await readClipboard().catch(() => ''), LONGEST);
    if (copied.trim()) {
      setText(copied);
      await detect(copied);
    } else {
      showToast({ text: _('18E1Om' /* Clipboard is empty */), preset: 'info' });
    }
  };
  const pasteAction = (
    <PillAction className="px-4" onPress={paste} pending={isPending}>
      {_('4rGqN3' /* Paste & Detect */)}
    </PillAction>
  );

  if (!text && !hasFocus) {
    return (
      <View className="min-h-14 flex-row flex-wrap items-center gap-x-2 border-b border-border px-4 py-1">
        <Pressable
          className="min-h-12 min-w-36 flex-1 justify-center"
          onPress={() => setHasFocus(true)}
          role="button"
        >
          <Typography className="text-sm text-muted-foreground">
            {_('Ajh_ne' /* Paste text to auto-recognize address */)}
          </Typography>
        </Pressable>
        {pasteAction}
      </View>
    );
  }
  return (
    <View className="gap-2 border-b border-border px-4 py-3">
      <Textarea
        accessibilityLabel={_('Ajh_ne' /* Paste text to auto-recognize address */)}
        autoFocus
        className="max-h-40"
        heightMode="content"
        maxLength={LONGEST}
        onBlur={() => setHasFocus(false)}
        onChangeText={setText}
        onFocus={() => setHasFocus(true)}
        placeholder={_('Y-QF3h' /* Paste or enter name, phone and address */)}
        value={text}
      />
      <View className="flex-row justify-end gap-2">
        {text.trim() ? (
          <>
            <PillAction className="px-4" onPress={() => setText('')}>
              {_('3mjHNG' /* Reset */)}
            </PillAction>
            <PillAction
              className="px-4"
              onPress={() => detect(text)}
              pending={isPending}
              variant="primary"
            >
              {_('6Fb_MS' /* Detect */)}
            </PillAction>
          </>
        ) : (
          pasteAction
        )}
      </View>
    </View>
  );
}

/** A street or a label alone leads no parcel anywhere. */
const isAddress = (found: ParsedAddress | null): found is ParsedAddress =>
  Object.entries(found ?? {}).some(([part, text]) => text && !['street', 'label'].includes(part));

function takeOver(
  form: AddressForm,
  { province, city, district, street, ...found }: ParsedAddress,
  isUntouched: ReturnType<typeof sinceNow>,
): void {
  const names = (Object.keys(found) as (keyof typeof found)[]).filter(isUntouched);
  for (const name of names) fillIn(form, { [name]: found[name] });
  // Without its province, a city may be another of the same name.
  if (province && REGION.every(isUntouched)) {
    fillInRegion(form, { province, city, district, street });
  }
}
