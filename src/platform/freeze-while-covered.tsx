import type { ReactNode } from 'react';

/** Content that stands still while another screen covers it. Here the navigator sees to that. */
export const FreezeWhileCovered = ({ children }: { children: ReactNode }) => children;
