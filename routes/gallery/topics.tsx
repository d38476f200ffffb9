export { AllTopicsScreen as default } from '@/features/topics/all-topics-screen';
