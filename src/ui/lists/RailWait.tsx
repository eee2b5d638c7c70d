// The package itself exports this context for reading only.
import {
  RecyclerViewContextProvider,
  useRecyclerViewContext,
} from '@shopify/flash-list/dist/recyclerview/RecyclerViewContextProvider';
import { type ReactNode, useLayoutEffect, useMemo, useState } from 'react';

/**
 * A list measures its rows once the rails in them are laid out. A rail asks for that while it renders, and never
 * takes it back: after a render that React gave up, or a rail that went early, the list would wait for ever, with its
 * rows one over the other. So the wish of a rail reaches the list once the rail is there, and ends with it.
 */
export function RailWait({ children }: { children?: ReactNode }) {
  const list = useRecyclerViewContext();
  const [wait] = useState(() => ({ isMounted: false, ids: new Set<string>() }));

  const guarded = useMemo(
    () =>
      list && {
        ...list,
        markChildLayoutAsPending(id: string) {
          wait.ids.add(id);
          if (wait.isMounted) list.markChildLayoutAsPending(id);
        },
        unmarkChildLayoutAsPending(id: string) {
          wait.ids.delete(id);
          list.unmarkChildLayoutAsPending(id);
        },
      },
    [list, wait],
  );

  useLayoutEffect(() => {
    wait.isMounted = true;
    for (const id of wait.ids) list?.markChildLayoutAsPending(id);
    return () => {
      wait.isMounted = false;
      for (const id of wait.ids) list?.unmarkChildLayoutAsPending(id);
    };
  }, [list, wait]);

  return <RecyclerViewContextProvider value={guarded}>{children}</RecyclerViewContextProvider>;
}
