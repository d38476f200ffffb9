import { create } from 'zustand';

/** The files of the product that is being made. */
export const useUploadCounter = create<{ completed: number; total: number }>()(() => ({
  completed: 0,
  total: 0,
}));

export const resetUploads = (total: number): void =>
  useUploadCounter.setState({ completed: 0, total: Math.max(0, total) });

export const countUpload = (): void =>
  useUploadCounter.setState(({ completed, total }) => ({
    completed: Math.min(completed + 1, total),
  }));
