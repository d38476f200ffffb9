export { FreePromptScreen as default } from '@/features/creation/templates/editor/free-prompt-screen';
