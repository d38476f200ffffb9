/*
 * Shows one button for each kind of permission notice. A press runs the notice around a request
 * that takes three seconds and itself asks the system for nothing.
 */
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { type PermissionNoticeKind, withPermissionNotice } from '@/components/ui/permission-notice';

const KINDS: PermissionNoticeKind[] = [
  'camera',
  'location',
  'mediaLibraryWrite',
  'mediaLibraryRead',
  'notification',
];

/**
 * Resolves after three seconds; the callers drop the result with void.
 */
const answerLater = () => new Promise((resolve) => setTimeout(resolve, 3000));

export function PermissionNoticeStates() {
  return (
    <View className="flex-row flex-wrap gap-2">
      {KINDS.map((kind) => (
        <Button
          key={kind}
          onPress={() => void withPermissionNotice(kind, answerLater)}
          size="sm"
          variant="secondary"
        >
          {kind}
        </Button>
      ))}
    </View>
  );
}
