import { DrivenClock } from '@test/support/driven-clock';
import { createTestPlatform } from '@test/support/test-platform';
import { expect, test, vi } from 'vitest';
import { IvroError } from '@/core/base';
import { DatabaseInUseError } from '@/core/store';
import type { HostPlatform } from '@/platform';
import { type BootOutcome, startBoot } from './boot';

function watchedPlatform() {
  const platform = createTestPlatform(new DrivenClock());
  return { platform, close: vi.spyOn(platform, 'close') };
}

function outcomeOf(createPlatform: () => Promise<HostPlatform>): Promise<BootOutcome> {
  return new Promise((resolve) => startBoot(createPlatform, resolve));
}

test('a first boot is ready, with the welcome still to come', async () => {
  const { platform, close } = watchedPlatform();
  expect(await outcomeOf(async () => platform)).toMatchObject({
    status: 'ready',
    prefs: { onboardingCompleted: false },
  });
  expect(close).not.toHaveBeenCalled();
});

test.each([
  [new TypeError('no http://ana:hunter2@tv.test/'), 'storage', /^TypeError: no (?!.*hunter2)/],
  [new IvroError('source-unavailable', 'down'), 'source-unavailable', /^IvroError: down$/],
  [new DatabaseInUseError('held'), 'open-elsewhere', /held$/],
  ['just words', 'storage', /^just words$/],
])('%s is shown as a failure of kind "%s"', async (error, kind, detail) => {
  expect(await outcomeOf(() => Promise.reject(error))).toEqual({
    status: 'failed',
    kind,
    detail: expect.stringMatching(detail),
  });
});

test('a boot that fails at its last step says so once it has closed, even if closing fails too', async () => {
  const { platform, close } = watchedPlatform();
  const { sql } = platform.adapters;
  const all = sql.all.bind(sql);
  sql.all = (text, params) =>
    params?.includes('preferences') ? Promise.reject(new Error('disk I/O')) : all(text, params);
  const steps: string[] = [];
  close.mockImplementation(async () => {
    await sql.close();
    steps.push('closed');
    throw new Error('engine gone');
  });

  const outcome = await outcomeOf(async () => platform);
  steps.push(outcome.status);
  expect(steps).toEqual(['closed', 'failed']);
  expect(outcome).toMatchObject({ detail: 'Error: disk I/O' });
});

test('an abandoned boot closes what it built and says nothing', async () => {
  const { platform, close } = watchedPlatform();
  const onOutcome = vi.fn();
  await startBoot(async () => platform, onOutcome)();
  expect(close).toHaveBeenCalledOnce();
  expect(onOutcome).not.toHaveBeenCalled();
});
