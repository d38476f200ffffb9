import { NavigationContext, NavigationRouteContext } from 'expo-router/react-navigation';
import { Fragment, type ReactNode, use, useEffect, useId, useLayoutEffect } from 'react';
import { create } from 'zustand';
import { useShallow } from 'zustand/react/shallow';

type Entry = { id: string; hostName: string; content: ReactNode };

const usePortals = create<{ entries: Entry[] }>()(() => ({ entries: [] }));

/** Whatever opens last lies on top; new content of something open stays in its place. */
function put(entry: Entry): void {
  usePortals.setState(({ entries }) => ({
    entries: entries.some(({ id }) => id === entry.id)
      ? entries.map((other) => (other.id === entry.id ? entry : other))
      : [...entries, entry],
  }));
}

function remove(id: string): void {
  usePortals.setState(({ entries }) => ({ entries: entries.filter((entry) => entry.id !== id) }));
}

/** Gives content that is shown elsewhere the route and focus of its own screen. */
export function useCarryScreen(): (content: ReactNode) => ReactNode {
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  return function carry(content) {
    return (
      <NavigationContext value={navigation}>
        <NavigationRouteContext value={route}>{content}</NavigationRouteContext>
      </NavigationContext>
    );
  };
}

type PortalProps = { hostName: string; children: ReactNode };

/** Shows its children in the host of that name, in the theme that holds there. */
export function Portal({ hostName, children }: PortalProps) {
  const id = useId();
  const carryScreen = useCarryScreen();
  useLayoutEffect(() => {
    put({ id, hostName, content: carryScreen(children) });
  }, [id, hostName, children, carryScreen]);
  useEffect(() => () => remove(id), [id]);
  return null;
}

export function PortalHost({ name }: { name: string }) {
  const entries = usePortals(
    useShallow((state) => state.entries.filter(({ hostName }) => hostName === name)),
  );
  return entries.map(({ id, content }) => <Fragment key={id}>{content}</Fragment>);
}
