export { ReportScreen as default } from '@/features/moderation/report-screen';
