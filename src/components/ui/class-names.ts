import { extendTailwindMerge } from 'tailwind-merge';
import { clsx } from 'tailwind-variants';

import { SPACING_TOKENS, TYPOGRAPHY_TOKENS } from './tokens';

const inKebabCase = (name: string) =>
  name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);

const merge = extendTailwindMerge({
  extend: {
    theme: { spacing: Object.keys(SPACING_TOKENS).map(inKebabCase) },
    classGroups: { 'font-size': [{ text: Object.keys(TYPOGRAPHY_TOKENS) }] },
  },
});

/** Joins classes; of two that set the same thing, the later stays. Callers' classes come last. */
export const cn = (...classes: Parameters<typeof clsx>): string => merge(clsx(...classes));

/** Classes without their prefixes (`active:`) and their important mark. */
export const bareClasses = (className = ''): string[] =>
  className.split(/\s+/).map((name) => name.slice(name.lastIndexOf(':') + 1).replace(/!$/, ''));

/** The merge does not know our radius tokens, so a default radius steps aside by itself. */
export const hasCornerClass = (className?: string): boolean =>
  bareClasses(className).some((name) => name === 'rounded' || name.startsWith('rounded-'));
