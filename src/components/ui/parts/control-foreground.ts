import { createContext, useContext } from 'react';

/** The colour that a control hands down to the icons, labels and spinners inside it. */
export type ControlForeground = {
  className: string;
  importantClassName: string;
  colorToken: string;
};

/** Both classes are written out, because the stylesheet holds only those that stand in the code. */
export const controlForeground = <Role extends string>(
  className: `text-${Role}`,
  importantClassName: `text-${Role}!`,
): ControlForeground => ({
  className,
  importantClassName,
  colorToken: className.replace('text-', '--color-'),
});

const Context = createContext<ControlForeground | null>(null);

export const ControlForegroundProvider = Context.Provider;

/** That of the nearest control, or null outside any. */
export const useControlForeground = () => useContext(Context);
