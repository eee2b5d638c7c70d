/*
 * Checks that RailWait passes a rail's wish to wait on to the list only while the rail is mounted.
 * A set stands for what the list waits for, and one root draws two rails in turn.
 */
import {
  RecyclerViewContextProvider,
  useRecyclerViewContext,
} from '@shopify/flash-list/dist/recyclerview/RecyclerViewContextProvider';
import { createHookRoot } from '@test/support/render-hooks';
import { createElement, Suspense } from 'react';
import { expect, test } from 'vitest';
import { RailWait } from './RailWait';

/**
 * Thrown during a render, it keeps the Suspense boundary waiting for ever, so the rail under it
 * never mounts.
 */
const NEVER = new Promise<void>(() => {});

test('a list stops waiting for a rail that has gone, and never waits for one that was not drawn', () => {
  const waitedFor = new Set<string>();
  const list = {
    layout: () => {},
    getRef: () => null,
    getParentRef: () => null,
    getScrollViewRef: () => null,
    getParentScrollViewRef: () => null,
    markChildLayoutAsPending: (id: string) => waitedFor.add(id),
    unmarkChildLayoutAsPending: (id: string) => waitedFor.delete(id),
  };
  const draw = createHookRoot();
  // The id is also the key of the row, so drawing another id unmounts the rail before it and runs
  // its cleanup.
  const rail = (id: string, isGivenUp: boolean) => {
    const waiting = createElement(RailWait, null, createElement(Rail, { id, isGivenUp }));
    const row = createElement(Suspense, { key: id }, waiting);
    return createElement(RecyclerViewContextProvider, { value: list }, row);
  };

  draw(rail('drawn', false));
  expect([...waitedFor]).toEqual(['drawn']);
  draw(rail('given up', true));
  // The first rail's cleanup took its id back. The second left its own in RailWait's set, as no
  // layout effect ran to pass it on.
  expect([...waitedFor]).toEqual([]);
});

/** Asks its list to wait while it renders, as the library's lists do. */
function Rail({ id, isGivenUp }: { id: string; isGivenUp: boolean }) {
  useRecyclerViewContext()?.markChildLayoutAsPending(id);
  if (isGivenUp) throw NEVER;
  return null;
}
