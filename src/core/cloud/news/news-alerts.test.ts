/*
 * Tests news alerts at two levels. The first group calls planNewsAlert directly with a fixed time
 * and checks which item wins and which limits hold it back. The second runs polls through a
 * started app with a simulated cloud and clock, and checks notifications, inbox entries, retries
 * and settings. In the first group each case overrides only a few fields of a shared input.
 */
import { startCloudApp } from '@test/support/cloud-app';
import { newsFeed, story, worldAlert } from '@test/support/feed-items';
import { describe, expect, test, vi } from 'vitest';
import { HOUR_MS, MINUTE_MS } from '@/core/base';
import { QUIET_HOURS_OFF } from '@/core/device';
import { EMPTY_NEWS_LEDGER, planNewsAlert } from './plan-news-alert';

describe('planNewsAlert', () => {
  // Far enough from zero that times such as 49 hours ago stay positive.
  const now = 100 * HOUR_MS;
  const breaking = story('urgent', { breaking: true, updatedAt: now - HOUR_MS });
  // The time sits exactly on the three-hour limit for top stories. The sources are doubled because
  // a single breaking story has just one, and a top story needs two.
  const top = story('top', { at: now - 3 * HOUR_MS, sources: [...breaking.sources, ...breaking.sources] });
  // Exactly six hours old, the limit for world alerts. Like the other two items it is at its last
  // valid millisecond, which is why moving the clock by 1 ms in a case below rules out all of
  // them.
  const red = worldAlert('red', { at: now - 6 * HOUR_MS });
  // Differs from the red alert only in id and level, so the level alone explains any difference in
  // rank.
  const orange = { ...red, id: 'orange', level: 'orange' as const };
  const ledger = (more: object) => ({ ledger: { ...EMPTY_NEWS_LEDGER, ...more } });
  // The hour is pinned to 2, so these cases don't depend on the time zone of the machine.
  const night = { quietHours: { ...QUIET_HOURS_OFF, enabled: true }, hourOf: () => 2 };
  const base = { mode: 'top' as const, now, quietHours: QUIET_HOURS_OFF, ledger: EMPTY_NEWS_LEDGER };

  // Columns are the case name, the feed, the fields that replace those of the base input, and the
  // key expected to win, or null for no notice.
  test.each([
    ['red comes first', newsFeed([top, breaking], [orange, red]), {}, 'red'],
    ['then breaking stories', newsFeed([top, breaking], [orange]), {}, 'urgent'],
    ['then the other alerts', newsFeed([top], [orange]), {}, 'orange'],
    [
      'red passes quiet hours and spacing',
      newsFeed([], [red]),
      { ...night, ...ledger({ sent: [now] }) },
      'red',
    ],
    ['old items are passed over', newsFeed([top, breaking], [red]), { now: now + 1 }, null],
    ['notices are 30 min apart', newsFeed([breaking]), ledger({ sent: [now - 30 * MINUTE_MS + 1] }), null],
    [
      'a key is remembered for 48 h',
      newsFeed([], [red]),
      ledger({ keys: { red: now - 48 * HOUR_MS } }),
      null,
    ],
    ['and no longer', newsFeed([], [red]), ledger({ keys: { red: now - 49 * HOUR_MS } }), 'red'],
    ['any key will do', newsFeed([{ ...breaking, key: 'constructor' }]), {}, 'constructor'],
    [
      'equal hours are never quiet',
      newsFeed([top]),
      { ...night, quietHours: { enabled: true, fromHour: 2, toHour: 2 } },
      'top',
    ],
    ['top stories need their mode', newsFeed([top]), { mode: 'breaking' as const }, null],
    ['two sources', newsFeed([{ ...top, sources: breaking.sources }]), {}, null],
    ['a place among the first three', newsFeed([story('a'), story('b'), story('c'), top]), {}, null],
    ['and fewer than three that day', newsFeed([top]), ledger({ top: [now, now, now] }), null],
    [
      'times from before the clock was set back hold nothing up',
      newsFeed([top]),
      ledger({ sent: [now + HOUR_MS], top: [now + 1, now + 2, now + 3] }),
      'top',
    ],
  ])('%s', (_, feed, more, key) => {
    // A missing notice becomes null on the left, and a null key stays null on the right, so both
    // outcomes fit one comparison.
    expect(planNewsAlert({ ...base, feed, ...more }).notice?.id ?? null).toBe(key && `ivro.news.${key}`);
  });

  test('words the notice and counts it', () => {
    // The title of 181 characters is cut to 179 plus the ellipsis, 180 in all. The ledger gets the
    // time in both lists because a top story counts towards the spacing and the daily limit.
    expect(planNewsAlert({ ...base, feed: newsFeed([{ ...top, title: 'x'.repeat(181) }]) })).toEqual({
      notice: {
        id: 'ivro.news.top',
        at: now + 5000,
        title: 'À la une',
        body: `${'x'.repeat(179)}…`,
        target: { channelId: 'news:top', key: top.url },
      },
      ledger: { keys: { top: now }, sent: [now], top: [now] },
    });
    const { notice } = planNewsAlert({ ...base, feed: newsFeed([], [orange]) });
    expect(notice).toMatchObject({ title: 'Alerte monde · Séisme', body: 'Tonga' });
  });
});

describe('with the cloud service', () => {
  async function withAlertsOn(quietHours = QUIET_HOURS_OFF) {
    const app = await startCloudApp();
    await app.services.newsAlerts.setSettings({ mode: 'breaking', quietHours });
    return { ...app, poll: () => app.services.newsAlerts.poll() };
  }

  test('a breaking story gives one notification and one inbox entry, and none at the next poll', async () => {
    const { services, cloud, notices, poll } = await withAlertsOn();
    const urgent = story('urgent', { breaking: true, updatedAt: cloud.now() });
    cloud.misbehave('/v1/news', { json: newsFeed([urgent]) });
    // Both calls report 'sent' because they share one pass; the single notice checked below shows
    // that only one was posted.
    expect(await Promise.all([poll(), poll()])).toEqual(['sent', 'sent']);
    // After 40 minutes the 30-minute spacing is over and the story is still under an hour old, so
    // only the remembered key can prevent a second notice.
    cloud.advance(40 * MINUTE_MS);
    expect(await poll()).toBe('nothing');
    expect(notices).toMatchObject([{ title: 'Alerte info', body: urgent.title }]);
    expect(await services.inbox.list()).toMatchObject([{ id: 'ivro.news.urgent', kind: 'news' }]);
  });

  test('quiet hours hold across midnight', async () => {
    const { cloud, poll } = await withAlertsOn({ enabled: true, fromHour: 23, toHour: 8 });
    const results = [];
    for (const [day, hour, minute] of [
      [9, 22, 0],
      [9, 23, 0],
      [10, 0, 30],
      [10, 7, 59],
      [10, 8, 0],
    ]) {
      // Moves the clock to the given local time by adding the difference. The results show that
      // the start hour 23 is quiet and the end hour 8 no longer is.
      cloud.advance(new Date(2026, 2, day, hour, minute).getTime() - cloud.now());
      results.push(await poll());
    }
    expect(results).toEqual(['sent', 'nothing', 'nothing', 'nothing', 'sent']);
  });

  test('a notice that could not be posted is tried again, over a damaged ledger too', async () => {
    const { services, port, poll } = await withAlertsOn();
    // If 'noon' were kept as a time, subtracting it would give NaN, the spacing check would fail
    // and no breaking story could pass.
    await services.store.kv.set('news-alerts.ledger', { keys: {}, sent: ['noon'], top: [] });
    // Each fault happens once. The first poll stops at the permission, which leaves the refused
    // schedule call for the second, and the third succeeds because neither failure marked the
    // story as announced.
    vi.spyOn(port, 'permission').mockResolvedValueOnce('undetermined');
    vi.spyOn(port, 'schedule').mockRejectedValueOnce(new Error('refused'));
    expect([await poll(), await poll(), await poll()]).toEqual(['no-permission', 'failed', 'sent']);
  });

  test('alerts are off at first, and take whole hours only', async () => {
    const { services, cloud } = await startCloudApp();
    const quietHours = { enabled: true, fromHour: 7.5, toHour: 8 };
    // The half hour 7.5 is refused before anything is saved, so the next poll still finds alerts
    // off and sends no request.
    await expect(services.newsAlerts.setSettings({ mode: 'top', quietHours })).rejects.toThrow(RangeError);
    expect(await services.newsAlerts.poll()).toBe('off');
    expect(cloud.requests).toEqual([]);
  });
});
