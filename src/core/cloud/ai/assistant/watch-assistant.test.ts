import { startStandIns } from '@test/stand-ins';
import { startCloud } from '@test/stand-ins/cloud';
import { panelDraft } from '@test/support/library';
import { createTestPlatform } from '@test/support/test-platform';
import { expect, onTestFinished, test } from 'vitest';
import { systemTimers } from '@/core/base';
import { createIvroServices } from '@/core/services';

test('a wish gets the user’s own titles with a sentence, or the plain search when the service fails', async () => {
  const [provider, cloud] = await Promise.all([startStandIns({ entries: 300 }), startCloud()]);
  onTestFinished(async () => void (await Promise.all([provider.close(), cloud.close()])));
  const { adapters } = createTestPlatform(systemTimers, { aiPreset: cloud.endpoint, sleep: async () => {} });
  const { importer, cloudAi, cloudSearch, assistant, mood, vod } = await createIvroServices(adapters);
  await importer.addSource(panelDraft(provider));
  expect(await cloudSearch.index()).toBeNull();

  await cloudAi.setEnabled(true);
  expect(await cloudSearch.index()).toMatchObject({ failed: null });
  const answer = await assistant.suggest(`une comédie ${provider.playlistUrl()}`);
  expect(answer).toMatchObject({ mode: 'ai', answer: expect.stringContaining('Commencez par') });
  const own = [...(await vod.list('movie', { limit: 300 })), ...(await vod.list('series', { limit: 300 }))];
  expect(answer?.items).toHaveLength(3);
  expect(own.map(({ id }) => id)).toEqual(expect.arrayContaining(answer?.items.map(({ id }) => id) ?? []));
  expect((await mood.suggest('bigfilm'))?.picks).toHaveLength(3);

  await assistant.suggest('une comédie porno');
  const sent = cloud.requests.map(({ text }) => text).join();
  expect(sent).not.toMatch(new RegExp(`${provider.password}|porno|xxx`, 'i'));

  cloud.misbehave('/', '500');
  const fallback = await assistant.suggest('un drame');
  expect(fallback).toMatchObject({ mode: 'search', answer: null });
  expect(fallback?.items.length).toBeGreaterThan(0);
});
