import { createHookRoot } from '@test/support/render-hooks';
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { type AppContext, AppContextSlot } from './app-context';
import { type ScreenData, useScreenData } from './useScreenData';

vi.mock('@/ui', () => import('@/ui/data/useAsync'));

let reads = 0;
let seen: ScreenData<string> | undefined;
function Probe({ id }: { id: string }) {
  seen = useScreenData(async () => `${id}${++reads}`, [id]);
  return null;
}

test('reloads after a refresh, and tells an answer for other keys from a reload', async () => {
  const draw = createHookRoot();
  const show = (version: number, id: string) =>
    draw(
      <AppContextSlot value={{ version } as AppContext}>
        <Probe id={id} />
      </AppContextSlot>,
    );
  const settle = () => act(async () => {});

  show(0, 'a');
  await settle();
  show(1, 'a');
  expect(seen).toMatchObject({ data: 'a1', loading: true, isStale: false });
  await settle();
  show(1, 'b');
  expect(seen).toMatchObject({ data: 'a2', isStale: true });
  await settle();
  expect(seen).toMatchObject({ data: 'b3', loading: false, isStale: false });
});
