import { useFocusEffect } from 'expo-router/react-navigation';
import { useRef, useState } from 'react';

import { type TemplateEditorStore, useTemplateEditorStore } from './template-editor-store';

/**
 * The editor's store as this screen knows it. An editor of another template that opens above takes
 * the store for itself, and hands it back when the user returns. What ends meanwhile, such as an
 * upload, waits for that with `whenOwn`.
 */
export function useOwnEditor(templateId: string) {
  const store = useTemplateEditorStore();
  const [editor, setEditor] = useState<TemplateEditorStore>(store);
  if (store.templateId === templateId && store !== editor) setEditor(store);

  const isOwn = () => useTemplateEditorStore.getState().templateId === templateId;
  const waiting = useRef<(() => void)[]>([]);
  useFocusEffect(() => {
    if (!isOwn()) useTemplateEditorStore.setState(editor, true);
    for (const change of waiting.current.splice(0)) change();
  });
  return {
    editor,
    whenOwn: (change: () => void) => {
      if (isOwn()) change();
      else waiting.current.push(change);
    },
  };
}
