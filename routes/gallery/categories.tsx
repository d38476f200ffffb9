export { AllGalleryCategoriesScreen as default } from '@/features/discover/all-gallery-categories-screen';
