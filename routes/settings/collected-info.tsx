export { CollectedInfoScreen as default } from '@/features/settings/information/collected-info-screen';
