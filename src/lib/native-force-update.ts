import { create } from 'zustand';

const useFlag = create<{ isActive: boolean }>()(() => ({ isActive: false }));

/** Whether the app is held behind a native update; then nothing else may ask for attention. */
export const isNativeForceUpdateActive = () => useFlag.getState().isActive;

export const useNativeForceUpdateActive = () => useFlag(({ isActive }) => isActive);

export const setNativeForceUpdateActive = (isActive: boolean) => useFlag.setState({ isActive });
