/**
 * Every screen that draws with Skia or GL. All of them are one part of the browser build, which is
 * loaded when the first of them opens. So nothing but `drawnScreen` may import this file, and what
 * the start of the app reaches may import neither these screens nor Skia.
 */
export { ArtworkCreationScreen } from './artwork/artwork-creation-screen';
export { MockupStates } from './mockup-renderer/mockup-states';
export { MockupTimes } from './mockup-renderer/mockup-times';
export { DrawingStates } from './ui-catalog/states/drawing-states';
export { QuickDesignScreen } from '@/features/workbench/quick-design-screen';
