/*
 * Exercises the inbox and the recording port over a test store, with the clock starting at 100.
 * Most cases go through the inbox itself; where old or damaged data is needed, the state is
 * written straight to its key.
 */
import { DrivenClock } from '@test/support/driven-clock';
import { openTestStore } from '@test/support/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS } from '@/core/base';
import { UNSUPPORTED_NOTIFICATIONS } from '@/core/device';
import { AlertInbox } from './alert-inbox';
import type { InboxEntry } from './inbox-state';
import { recordingPort } from './recording-port';

async function setUp() {
  const store = await openTestStore();
  onTestFinished(() => store.close());
  const inbox = new AlertInbox({ kv: store.kv, now: new DrivenClock(100).now });
  const ids = async () => (await inbox.list()).map(({ id }) => id);
  return { kv: store.kv, inbox, ids };
}

function entry(id: string, at: number): InboxEntry {
  return { id, kind: 'news', title: id, body: '', at, target: null };
}

// Thirty-one concurrent adds would lose entries if a write started from a stale state. Entry 0
// falls off the end; then 5 returns at time 30, replacing its old self and leading its equal, 30.
// The last one, at -1, is older than the thirty kept and does not get in.
test('notices recorded at once all survive, down to the thirty newest', async () => {
  const { inbox, ids } = await setUp();
  await Promise.all(Array.from({ length: 31 }, (_, at) => inbox.add(entry(`${at}`, at))));
  await inbox.add(entry('5', 30));
  await inbox.add(entry('too old', -1));
  const kept = await ids();
  expect(kept.slice(0, 3)).toEqual(['5', '30', '29']);
  expect([kept.length, kept.at(-1)]).toEqual([30, '1']);
});

// The look sets the mark to 100, so only b at 101 is unread. The three calls are a, the look and
// b; the failed write makes none.
test('only what came after the last look is unread, and listeners hear of stored writes alone', async () => {
  const { kv, inbox } = await setUp();
  const listener = vi.fn();
  inbox.onChange(listener);
  await inbox.add(entry('a', 100));
  expect(await inbox.unread()).toBe(1);
  await inbox.markSeen();
  vi.spyOn(kv, 'update').mockRejectedValueOnce(new Error('disk full'));
  await expect(inbox.add(entry('lost', 101))).rejects.toThrow('disk full');
  await inbox.add(entry('b', 101));
  expect(await inbox.unread()).toBe(1);
  expect(listener).toHaveBeenCalledTimes(3);
});

// Both stored times lie a day ahead and are read as 99, one before the clock. The old entry is
// thus not after the mark, while the new one at 100 is.
test('after the clock was set back, the next notice is unread, and a look at it is enough', async () => {
  const { kv, inbox } = await setUp();
  await kv.set('notices.inbox', { entries: [entry('ahead', DAY_MS)], seenAt: DAY_MS });
  expect(await inbox.unread()).toBe(0);
  await inbox.add(entry('new', 100));
  expect([await inbox.unread(), (await inbox.list())[0]?.id]).toEqual([1, 'new']);
  await inbox.markSeen();
  expect(await inbox.unread()).toBe(0);
});

// The last damage is a target without its key. The unusable seenAt must not cost the good entry
// either.
test('damaged entries are dropped one by one', async () => {
  const { kv, ids } = await setUp();
  const damages = [{ kind: 'gossip' }, { at: '1' }, { title: null }, { target: { channelId: 'match:1' } }];
  const entries = [null, ...damages.map((damage) => ({ ...entry('bad', 1), ...damage })), entry('good', 1)];
  await kv.set('notices.inbox', { entries, seenAt: 'never' });
  expect(await ids()).toEqual(['good']);
});

test('a recording port keeps what it has scheduled, and hides only the failures of the inbox', async () => {
  const { inbox } = await setUp();
  // Only the first call is refused; later ones succeed.
  const schedule = vi.fn(async () => {}).mockRejectedValueOnce(new Error('refused'));
  const port = recordingPort({ ...UNSUPPORTED_NOTIFICATIONS, schedule }, inbox, 'news');
  const notice = {
    id: 'n',
    at: 9000,
    title: 'Titre',
    body: 'Texte',
    target: { channelId: 'news:', key: 'k' },
  };

  await expect(port.schedule(notice)).rejects.toThrow('refused');
  vi.spyOn(inbox, 'add').mockRejectedValueOnce(new Error('disk full'));
  await port.schedule(notice);
  expect(await inbox.list()).toEqual([]);
  await port.schedule(notice);
  // The time is that of recording, 100, not the 9000 the notice was scheduled for.
  expect(await inbox.list()).toEqual([{ ...notice, kind: 'news', at: 100 }]);
});
