export { TemplateEditorScreen as default } from '@/features/generation/editor/template-editor-screen';
