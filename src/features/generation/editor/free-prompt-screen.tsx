import { TemplateEditorScreen } from './template-editor-screen';

/** The template editor, opened to write the whole prompt. */
export const FreePromptScreen = () => <TemplateEditorScreen initialMode="free" />;
