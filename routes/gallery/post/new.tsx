export { CommunityPostComposerScreen as default } from '@/features/posts/compose/community-post-composer-screen';
