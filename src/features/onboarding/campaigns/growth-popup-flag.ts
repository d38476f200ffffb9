import { create } from 'zustand';

const useFlag = create<{ isActive: boolean }>()(() => ({ isActive: false }));

/** Whether a campaign pop-up covers the app. Guides and reminders wait for it. */
export const useCreatorGrowthPopupActive = () => useFlag(({ isActive }) => isActive);

export function setCreatorGrowthPopupActive(isActive: boolean): void {
  if (isActive !== useFlag.getState().isActive) useFlag.setState({ isActive });
}
