export { WorkPublishScreen as default } from '@/features/posts/publish/work-publish-screen';
