export { TaskScreen as default } from '@/features/generation/task-screen';
