import { View } from 'react-native';

import { Spinner } from '@/components/ui/spinner';

/** Stands under a list while its next page is on the way. */
export const NextPageSpinner = ({ visible }: { visible: boolean }) =>
  visible ? (
    <View className="items-center py-4">
      <Spinner size="sm" />
    </View>
  ) : null;
