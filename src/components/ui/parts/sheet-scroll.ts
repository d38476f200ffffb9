import { type ComponentType, createContext } from 'react';
import type { ScrollViewProps } from 'react-native';

/**
 * What lists scroll with inside a sheet, and null outside. They get it from the sheet, because a
 * screen without one need not load all that sheets are made of.
 */
export const SheetScrollContext = createContext<ComponentType<ScrollViewProps> | null>(null);
