import { act, type ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { onTestFinished, vi } from 'vitest';

/** Runs components that draw nothing, without a browser. Returns the function that draws the tree anew. */
export function createHookRoot(): (tree: ReactNode) => void {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.stubGlobal('window', { HTMLIFrameElement: class {} });
  const container = { nodeType: 1, tagName: 'div', ownerDocument: null, addEventListener() {} };
  const root = createRoot(container as unknown as Element);
  onTestFinished(() => {
    act(() => root.unmount());
    vi.unstubAllGlobals();
  });
  return (tree) => act(() => root.render(tree));
}
