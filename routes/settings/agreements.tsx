export { AgreementsScreen as default } from '@/features/settings/information/agreements-screen';
