export { LegalDocScreen as default } from '@/features/auth/legal/legal-doc-screen';
