/*
 * Checks the two rules the assistant leans on: a failed activation is undone, and the latest
 * request alone decides the state. The hook runs inside a small component that copies its result
 * out, and promises settled by hand fix the order of the responses.
 */
import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { silentLogger } from '@/core/base';
import type { AssistantAnswer } from '@/core/cloud';
import { activateAi } from './activation';
import { useAsk } from './useAsk';

let seen: ReturnType<typeof useAsk> | undefined;
/**
 * React passes the props object as the first argument, so the suggest prop makes that object the
 * assistant itself.
 */
function Probe(assistant: Parameters<typeof useAsk>[0]) {
  seen = useAsk(assistant, silentLogger);
  return null;
}

test('an activation that fails half-way leaves the AI off, and indexes nothing', async () => {
  let isEnabled = false;
  const cloudAi = {
    async setEnabled(isOn: boolean) {
      isEnabled = isOn;
    },
  };
  // setEnabled(true) succeeds first and sync then rejects, so the false expected below proves the
  // rollback ran.
  const cloudSearch = { sync: () => Promise.reject(new Error('locked')), index: vi.fn() };
  await expect(activateAi({ cloudAi, cloudSearch })).rejects.toThrow('locked');
  expect(isEnabled).toBe(false);
  expect(cloudSearch.index).not.toHaveBeenCalled();
});

test('only the latest wish is answered, and a blank one isn’t asked', async () => {
  const pending = new Map<string, PromiseWithResolvers<AssistantAnswer>>();
  const suggest = (wish: string) => {
    const answer = Promise.withResolvers<AssistantAnswer>();
    pending.set(wish, answer);
    return answer.promise;
  };
  createHookRoot()(<Probe suggest={suggest} />);

  // The spaces around ' un western ' are trimmed before suggest sees it, and '  ' trims to
  // nothing, which leaves two pending wishes.
  for (const wish of ['un polar', ' un western ', '  ']) act(() => void seen?.ask(wish));
  expect([...pending.keys()]).toEqual(['un polar', 'un western']);
  // The older wish resolves while the newer is pending, so the state must stay 'asking'.
  await act(async () => pending.get('un polar')?.resolve({ mode: 'search', answer: null, items: [] }));
  expect(seen?.state).toEqual({ status: 'asking' });
  await act(async () => pending.get('un western')?.reject(new Error('closed')));
  expect(seen?.state).toEqual({ status: 'failed' });
});
