import { Children, isValidElement, type ReactNode } from 'react';

/** The words that stand in the content of a control, for a screen reader that cannot see them. */
export function textContent(content: ReactNode): string {
  return Children.toArray(content)
    .map((part) => {
      if (isValidElement<{ children?: ReactNode }>(part)) return textContent(part.props.children);
      return typeof part === 'object' ? '' : String(part);
    })
    .join('');
}
