import { ActionListStates } from './action-list-states';
import { AlertDialogStates } from './alert-dialog-states';
import { AlertStates } from './alert-states';
import { AppBarStates } from './app-bar-states';
import { AvatarStates } from './avatar-states';
import { BadgeStates } from './badge-states';
import { BottomSheetStates } from './bottom-sheet-states';
import { BottomBarStates } from './bottom-bar-states';
import { ButtonStates } from './button-states';
import { CardStates } from './card-states';
import { CheckboxStates } from './checkbox-states';
import { ChipStates } from './chip-states';
import { ChoiceRowStates, LabelValueRowStates } from './choice-row-states';
import { DialogStates } from './dialog-states';
import { EmptyStateStates } from './empty-state-states';
import { FormFieldStates } from './form-field-states';
import { IconStates } from './icon-states';
import { ImageStates } from './image-states';
import { ImageViewerStates } from './image-viewer-states';
import { InputStates } from './input-states';
import { ListStates } from './list-states';
import { PagerStates } from './pager-states';
import { PermissionNoticeStates } from './permission-notice-states';
import { PhoneInputStates } from './phone-input-states';
import { PhotoGridStates } from './photo-grid-states';
import { PillActionStates } from './pill-action-states';
import { PriceTextStates } from './price-text-states';
import { ProductRowStates } from './product-row-states';
import { ProgressStates } from './progress-states';
import { RadioGroupStates } from './radio-group-states';
import { ScrollHeaderStates } from './scroll-header-states';
import { SheetActionStates } from './sheet-action-states';
import { SheetHeaderStates } from './sheet-header-states';
import { SkeletonStates } from './skeleton-states';
import { SnappingScrollerStates } from './snapping-scroller-states';
import { SpinnerStates } from './spinner-states';
import type { StateSectionEntry } from './state-section';
import { StepRailStates } from './step-rail-states';
import { SwitchStates } from './switch-states';
import { TabsStates } from './tabs-states';
import { ToastStates } from './toast-states';
import { ToolButtonStates } from './tool-button-states';
import { TypographyStates } from './typography-states';

/** One file for each component. Add yours here, in the order of the alphabet. */
export const STATE_SECTIONS: StateSectionEntry[] = [
  { title: 'Action list', Content: ActionListStates },
  { title: 'Alert', Content: AlertStates },
  { title: 'Alert dialog', Content: AlertDialogStates, themes: ['light'] },
  { title: 'App bar', Content: AppBarStates },
  { title: 'Avatar', Content: AvatarStates },
  { title: 'Badge', Content: BadgeStates },
  { title: 'Bottom bar', Content: BottomBarStates },
  { title: 'Bottom sheet', Content: BottomSheetStates },
  { title: 'Button', Content: ButtonStates },
  { title: 'Card', Content: CardStates },
  { title: 'Checkbox', Content: CheckboxStates },
  { title: 'Chip', Content: ChipStates },
  { title: 'Choice row', Content: ChoiceRowStates },
  { title: 'Dialog', Content: DialogStates, themes: ['light'] },
  { title: 'Empty and failed', Content: EmptyStateStates },
  { title: 'Form field', Content: FormFieldStates },
  { title: 'Icons and gradient', Content: IconStates },
  { title: 'Image', Content: ImageStates },
  { title: 'Image viewer', Content: ImageViewerStates, themes: ['light'] },
  { title: 'Input', Content: InputStates },
  { title: 'Label and value', Content: LabelValueRowStates },
  { title: 'List', Content: ListStates, themes: ['dark'] },
  { title: 'Pager and tab strip', Content: PagerStates },
  { title: 'Permission notice', Content: PermissionNoticeStates, themes: ['light'] },
  { title: 'Phone input', Content: PhoneInputStates },
  { title: 'Photo grid', Content: PhotoGridStates },
  { title: 'Pill action', Content: PillActionStates },
  { title: 'Price', Content: PriceTextStates },
  { title: 'Product row', Content: ProductRowStates },
  { title: 'Progress', Content: ProgressStates },
  { title: 'Radio group', Content: RadioGroupStates },
  { title: 'Scroll header', Content: ScrollHeaderStates },
  { title: 'Sheet header', Content: SheetHeaderStates },
  { title: 'Sheet action', Content: SheetActionStates },
  { title: 'Skeleton', Content: SkeletonStates },
  { title: 'Snapping scroller', Content: SnappingScrollerStates, themes: ['dark'] },
  { title: 'Spinner', Content: SpinnerStates },
  { title: 'Step rail', Content: StepRailStates },
  { title: 'Switch and toggle', Content: SwitchStates },
  { title: 'Tabs', Content: TabsStates },
  { title: 'Toast', Content: ToastStates, themes: ['light'] },
  { title: 'Tool button', Content: ToolButtonStates },
  { title: 'Typography', Content: TypographyStates },
];
