export { FreePromptScreen as default } from '@/features/generation/editor/free-prompt-screen';
