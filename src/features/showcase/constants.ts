import { LIGHT_COMMERCE_COLORS, TYPOGRAPHY_TOKENS } from '@/components/ui/tokens';

import firstModel from '../../../assets/images/showcase/model-source-1.png';
import secondModel from '../../../assets/images/showcase/model-source-3.png';
import thirdModel from '../../../assets/images/showcase/model-source-5.png';

// Lengths are in dp, for a screen 375 wide.

export const MOCKUP_DESIGN_WIDTH = 375;
/** @later */
export const MOCKUP_MODEL_WIDTH = 452;
/** @later */
export const MOCKUP_MODEL_HEIGHT = 804;

export const COLLAPSED_SHEET_HEIGHT = 160;
/** Without the bar at the bottom of the screen, and before any block is taller than usual. */
export const EXPANDED_SHEET_HEIGHT = 371;
export const COLLAPSED_SHEET_BOTTOM = 16;
export const SHEET_HORIZONTAL_MARGIN = 33.5;
export const SHEET_CORNER_RADIUS = 32;
export const PRODUCT_SHEET_MAX_WIDTH = 600;
export const SHEET_CONTENT_HORIZONTAL_INSET = 24;

export const SHEET_TITLE_LINE_HEIGHT = TYPOGRAPHY_TOKENS['2xl'].lineHeight;
export const SHEET_TITLE_MAX_LINES = 2;
/** Draws the open sheet's title with a font size of 18. */
export const SHEET_COLLAPSED_TITLE_SCALE = 18 / TYPOGRAPHY_TOKENS['2xl'].fontSize;
export const PRODUCT_SHEET_TITLE_TRAILING_GAP = 4;
export const PRODUCT_SHEET_DETAIL_ACTION_RIGHT = 20;
export const PRODUCT_SHEET_DETAIL_ACTION_WIDTH = 72;
export const PRODUCT_SHEET_COLLAPSED_PRICE_WIDTH = 60;

// Blocks that are taller than this push what follows them down.
export const PRODUCT_PRICE_BASE_HEIGHT = 42;
export const PRODUCT_OPTIONS_BASE_HEIGHT = 94;
export const SHIPPING_ADDRESS_BASE_HEIGHT = 55;

export const PURCHASE_CONTROL_HEIGHT = 52;
export const PURCHASE_CONTROL_MIN_TARGET = 48;
export const PURCHASE_CONTROL_GAP = 12;
export const QUANTITY_CONTROL_EXPANDED_WIDTH = 112;
export const QUANTITY_CONTROL_COLLAPSED_WIDTH = 96;
export const QUANTITY_ACTION_WIDTH = 56;

/** How far the finger moves the sheet from closed to open. */
export const SHEET_DRAG_DISTANCE = 210;
export const SHEET_SPRING = { damping: 30, stiffness: 280, mass: 0.8, overshootClamping: true };

/** The showcase is light, whatever the app is. */
export const MOCKUP_COLORS = {
  background: LIGHT_COMMERCE_COLORS.background,
  surface: LIGHT_COMMERCE_COLORS.surface,
  textPrimary: LIGHT_COMMERCE_COLORS.textPrimary,
  textSecondary: LIGHT_COMMERCE_COLORS.textSecondary,
  textTertiary: LIGHT_COMMERCE_COLORS.textTertiary,
  border: LIGHT_COMMERCE_COLORS.borderSubtle,
  accent: LIGHT_COMMERCE_COLORS.brand,
  accentSoft: LIGHT_COMMERCE_COLORS.brandSoft,
} as const;

/** What the demo product shows. */
export const MOCKUP_MODEL_IMAGES = [firstModel, secondModel, thirdModel];
