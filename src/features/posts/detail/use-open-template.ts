import { useNavigation } from 'expo-router';

import { useBusyRun } from '@/lib/one-run';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

type Source = {
  templateId: string;
  workId?: string;
  imageUrl?: string | null;
  /** Asked first. A template that cannot be read leads nowhere, without a word. */
  isAvailable?: () => Promise<boolean>;
};

/** Opens the template editor, to make something like a work that is shown. */
export function useOpenTemplate({ templateId, workId, imageUrl, isAvailable }: Source) {
  const navigation = useGuardedNavigation();
  const screen = useNavigation();
  return useBusyRun(async () => {
    if (isAvailable && !(await isAvailable())) return;
    // By now, the reader may have gone elsewhere.
    if (!screen.isFocused()) return;
    navigation.push({
      pathname: '/gallery/template/[id]',
      params: {
        id: templateId,
        ...(workId && { sourceWorkId: workId }),
        ...(imageUrl && { sourceImageUrl: imageUrl }),
      },
    });
  });
}
