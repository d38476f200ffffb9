export { TemplateEditorScreen as default } from '@/features/creation/templates/editor/template-editor-screen';
