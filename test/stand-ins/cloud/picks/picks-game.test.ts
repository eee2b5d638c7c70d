import { startCloud } from '@test/stand-ins/cloud';
import { expect, onTestFinished, test } from 'vitest';
import { PicksClient } from '@/core/picks/picks-client';
import { createFetchHttpClient } from '@/core/sources';

async function openRooms(now: number) {
  const cloud = await startCloud({ now: () => now });
  onTestFinished(() => cloud.close());
  const client = new PicksClient(createFetchHttpClient(), async () => cloud.endpoint);
  const open = async (player: string) => {
    const answer = await client.createRoom(player.repeat(32), 'Léa');
    return answer.ok ? answer.room.code : expect.unreachable();
  };
  return [await open('a'), await open('b')];
}

test('rooms have codes of their own, also from one run to the next', async () => {
  const [first, second] = [await openRooms(1_800_000_000_000), await openRooms(1_800_000_060_000)];
  expect(new Set([...first, ...second]).size).toBe(4);
});
