import { View } from 'react-native';

import { CopyableNumber } from '@/components/ui/copyable-number';
import { showError, showToast } from '@/components/ui/toast';
import { Typography } from '@/components/ui/typography';
import { i18n } from '@/lib/i18n/i18n';
import { writeClipboard } from '@/platform/clipboard';

type FactRowProps = {
  label: string;
  value: string;
  /** Lets people copy the value, and is what the notice then calls it. */
  copyName?: string;
};

/** One thing that is known of an earning or a withdrawal. */
export const FactRow = ({ label, value, copyName }: FactRowProps) => (
  <View className="flex-row items-start gap-3">
    <Typography className="w-24 text-xs" color="muted">
      {label}
    </Typography>
    <View className="flex-1 items-start">
      {copyName ? (
        <CopyableNumber
          className="text-xs"
          hitSlop={12}
          numberOfLines={2}
          onCopy={() => void copy(value, copyName)}
        >
          {value}
        </CopyableNumber>
      ) : (
        <Typography className="text-xs" numberOfLines={2}>
          {value}
        </Typography>
      )}
    </View>
  </View>
);

async function copy(text: string, label: string): Promise<void> {
  try {
    await writeClipboard(text);
  } catch {
    const message = i18n._('_qv1Zi' /* Couldn't copy. Please try again. */);
    return showError(message);
  }
  showToast(i18n._('9OgevE' /* {label} copied */, { label }));
}
