/*
 * Checks room codes and invitation links through the real client, against a cloud started for each
 * call of `openRooms` with a frozen clock and closed when the test ends.
 */
import { startCloud } from '@test/stand-ins/cloud';
import { expect, onTestFinished, test } from 'vitest';
import { PicksClient } from '@/core/picks/picks-client';
import { buildInviteUrl } from '@/core/picks/room-codes';
import { createFetchHttpClient } from '@/core/sources';

async function openRooms(now: number) {
  const cloud = await startCloud({ now: () => now });
  onTestFinished(() => cloud.close());
  const client = new PicksClient(createFetchHttpClient(), async () => cloud.endpoint);
  const open = async (player: string) => {
    const answer = await client.createRoom(player.repeat(32), 'Léa');
    // `unreachable` throws, so a refused creation fails the test here and `codes` holds only
    // strings.
    return answer.ok ? answer.room.code : expect.unreachable();
  };
  return { cloud, codes: [await open('a'), await open('b')] };
}

test('rooms have codes of their own, also from one run to the next', async () => {
  // The clock stands still within a run, so its two codes must differ by something other than
  // time; the runs are a minute apart.
  const [first, second] = [await openRooms(1_800_000_000_000), await openRooms(1_800_000_060_000)];
  expect(new Set([...first.codes, ...second.codes]).size).toBe(4);
});

test('the invitation to a room leads into the app', async () => {
  const { cloud, codes } = await openRooms(0);
  cloud.appUrl = 'http://app.test';
  const answer = await fetch(buildInviteUrl(cloud.url, codes[0] ?? ''), { redirect: 'manual' });
  expect(answer.headers.get('location')).toBe(`http://app.test/pronostics?salon=${codes[0]}`);
});
