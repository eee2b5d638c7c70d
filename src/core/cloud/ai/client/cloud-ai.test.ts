import { type CloudFault, startCloud } from '@test/stand-ins/cloud';
import { openTestStore } from '@test/support/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/core/base';
import { CloudflareEmbedder } from '@/core/cloud/ai/assistant/cloudflare-embedder';
import { memorySecretStore } from '@/core/device';
import { createFetchHttpClient } from '@/core/sources';
import { CloudAi } from './cloud-ai';
import { sendableText, textHash, translationBatches } from './translation-texts';

const WORKS = ['Un', 'Deux', 'Trois'].map((title) => ({ kind: 'movie' as const, id: title, title }));

async function setUp(send: typeof fetch = fetch) {
  const cloud = await startCloud();
  onTestFinished(() => cloud.close());
  const { kv, translations } = await openTestStore();
  // Starts at 01:00 UTC: the budget test counts on midnight being exactly 23 hours away.
  const clock = { time: Date.UTC(2026, 2, 9, 1), sleeps: [] as number[] };
  // Sleeping notes the delay and returns at once, without moving the clock.
  const timing = { now: () => clock.time, sleep: async (ms: number) => void clock.sleeps.push(ms) };
  const ai = new CloudAi({
    http: createFetchHttpClient(send),
    secrets: memorySecretStore(),
    kv,
    translations,
    ...timing,
  });
  // The address has an extra path and the key has spaces around it; requests must still arrive at
  // plain paths such as `/v1/ping`.
  await ai.setEndpoint(`${cloud.url}/path`, ` ${cloud.key} `);
  await ai.setEnabled(true);
  return { cloud, ai, clock, timing, askCount: async () => (await ai.usage()).ask.used };
}

// `calls` counts requests with retries, `units` what the budget was charged, `pauseMs` how long
// the client then stays silent. A 503 and a cut answer are tried twice, the others once. A unit is
// charged when the model ran, even if its answer is then rejected. A Retry-After of 86400 seconds
// is held to six hours.
test.each<[string, CloudFault, { calls: number; units: number; pauseMs: number }]>([
  ['a 503', '503', { calls: 2, units: 0, pauseMs: 0 }],
  ['a cut answer', 'cut', { calls: 2, units: 0, pauseMs: 0 }],
  ['a 502', '502', { calls: 1, units: 1, pauseMs: 0 }],
  ['a web page', 'html', { calls: 1, units: 0, pauseMs: 0 }],
  ['a refused key', '401', { calls: 1, units: 0, pauseMs: 10 * MINUTE_MS }],
  ['a quota', '429', { calls: 1, units: 0, pauseMs: 120_000 }],
  [
    'a day’s quota',
    { status: 429, json: {}, headers: { 'retry-after': '86400' } },
    { calls: 1, units: 0, pauseMs: 6 * HOUR_MS },
  ],
  [
    'an answer with a link',
    { json: { answer: 'Voir www.pub.test', ids: ['Un'] } },
    { calls: 1, units: 1, pauseMs: 0 },
  ],
  ['unknown works', { json: { answer: 'Voilà.', ids: ['Autre'] } }, { calls: 1, units: 1, pauseMs: 0 }],
])('%s gives no answer', async (_, fault, { calls, units, pauseMs }) => {
  const { cloud, ai, clock, askCount } = await setUp();
  cloud.misbehave('/', fault);
  expect(await ai.ask('un film', WORKS)).toBeNull();
  expect([cloud.requests.length, await askCount()]).toEqual([calls, units]);

  cloud.behave();
  // The client must still be silent one millisecond before the pause ends. With a pause of 0 the
  // clock goes back by 1 and forward by 1, so it ends where it was.
  clock.time += pauseMs - 1;
  if (pauseMs > 0) expect(await ai.ask('un film', WORKS)).toBeNull();
  clock.time += 1;
  // The same question can be asked again because a null answer is not memoised.
  expect(await ai.ask('un film', WORKS)).toMatchObject({ ids: ['Un', 'Deux', 'Trois'] });
});

test('a corrected key is tried at once, though the former one was refused', async () => {
  const { cloud, ai } = await setUp();
  await ai.setEndpoint(cloud.url, 'typo');
  expect(await ai.ask('un film', WORKS)).toBeNull();
  // The clock hasn't moved, so the ten-minute pause after a refused key would still hold if it
  // weren't tied to that key.
  await ai.setEndpoint(cloud.url, cloud.key);
  expect(await ai.ask('un film', WORKS)).not.toBeNull();
});

test('a late refusal of the former key doesn’t pause the corrected one', async () => {
  const { promise: released, resolve: release } = Promise.withResolvers<void>();
  const { cloud, ai } = await setUp(async (...request) => {
    const response = await fetch(...request);
    // Holds back the refusal alone, so the new key gets its answer before the old one is known to
    // be refused.
    if (response.status === 401) await released;
    return response;
  });
  await ai.setEndpoint(cloud.url, 'typo');
  const refused = ai.ask('un film', WORKS);
  // The first request must have left with the old key before the key changes.
  await vi.waitFor(() => expect(cloud.requests).toHaveLength(1));
  await ai.setEndpoint(cloud.url, cloud.key);
  expect(await ai.ask('un film', WORKS)).not.toBeNull();
  release();
  expect(await refused).toBeNull();
  // Needs another question: "un film" is in the memo by now and would be answered even during a
  // pause.
  expect(await ai.ask('un autre', WORKS)).not.toBeNull();
});

test('the budget ends at twenty questions and comes back at UTC midnight; a repeated one is free', async () => {
  const { ai, clock, askCount } = await setUp();
  // The twenty calls run together, so a count of 20 also shows that no concurrent spend overwrote
  // another.
  await Promise.all(Array.from({ length: 20 }, (_, at) => ai.ask(`question ${at}`, WORKS)));
  expect(await askCount()).toBe(20);
  expect(await ai.ask('une autre', WORKS)).toBeNull();
  // Answered from the memo, which is looked up before the budget.
  expect(await ai.ask('question 3', WORKS)).not.toBeNull();
  clock.time += 23 * HOUR_MS;
  expect(await ai.ask('une autre', WORKS)).not.toBeNull();
});

test('switched off, only the connection test goes out', async () => {
  const { cloud, ai } = await setUp();
  await ai.setEnabled(false);
  const mood = { mood: { id: 'comedy', label: 'Comédie' }, when: 'soir', context: WORKS };
  const answers = [ai.ask('un film', WORKS), ai.embed(['a'], 'query'), ai.mood(mood), ai.taglines(WORKS)];
  expect(await Promise.all(answers)).toEqual([null, null, null, null]);
  expect((await ai.translateFr(['Hello'])).state).toBe('off');
  cloud.misbehave('/', '401', 1);
  // The ping goes out again right after this refusal, since it bypasses the breaker.
  expect(await ai.testConnection()).toEqual({ ok: false, reason: 'La clé est refusée par le service.' });
  expect(await ai.testConnection()).toMatchObject({ ok: true });
  expect(cloud.requests.map(({ path }) => path)).toEqual(['/v1/ping', '/v1/ping']);
});

test('a work without a tagline is asked for again after fourteen days, one with a tagline never', async () => {
  const { cloud, ai, clock } = await setUp();
  // Un gets a line once its spaces are collapsed, Deux has one refused for its "@", and Trois has
  // none. The last two are stored as null.
  cloud.misbehave(
    '/',
    {
      json: {
        taglines: [
          { id: 'movie:Un', line: ' À  voir. ' },
          { id: 'movie:Deux', line: 'a@b' },
        ],
      },
    },
    1,
  );
  expect(await ai.taglines(WORKS)).toEqual(new Map([['movie:Un', 'À voir.']]));
  // Day 13 must send nothing and day 14 exactly one request, for the two works without a line.
  clock.time += 13 * DAY_MS;
  await ai.taglines(WORKS);
  clock.time += DAY_MS;
  expect((await ai.taglines(WORKS))?.size).toBe(3);
  expect(cloud.requests.slice(1)).toMatchObject([
    { json: { items: [{ id: 'movie:Deux' }, { id: 'movie:Trois' }] } },
  ]);
});

test('a text is translated once, an adult one never, and a quota pauses translations for an hour', async () => {
  const { cloud, ai, clock } = await setUp();
  // The first two texts are both sent as "Hello", so one request serves both, each under its own
  // trimmed source. The empty text and the adult one are left out.
  const { translations } = await ai.translateFr([' Hello ', 'Hello www.a.test', '', 'Some porn']);
  expect([...translations.keys()]).toEqual(['Hello', 'Hello www.a.test']);
  // With `adult` set, the stored "Hello" is still returned, but "Night" is not sent.
  const adult = await ai.translateFr(['Hello', 'Night'], { adult: true });
  expect([[...adult.translations.keys()], adult.state]).toEqual([['Hello'], 'ok']);
  expect(cloud.requests).toMatchObject([{ json: { texts: ['Hello'], target: 'fr' } }]);

  cloud.misbehave('/', '429', 1);
  await ai.translateFr(['Day']);
  clock.time += HOUR_MS - 1;
  // The fault was for one request only, so this state comes from the client's own pause.
  expect((await ai.translateFr(['Day'])).state).toBe('quota');
  clock.time += 1;
  expect((await ai.translateFr(['Day'])).state).toBe('ok');

  cloud.misbehave('/', '429', 1);
  expect((await ai.translateFr(['Week'])).state).toBe('quota');
  cloud.key = 'another';
  // The pause belongs to the former key, so the new one is used with no wait.
  await ai.setEndpoint(cloud.url, cloud.key);
  expect((await ai.translateFr(['Week'])).state).toBe('ok');
});

test('texts are hashed, cut and batched for translation', () => {
  const sizes = (count: number, length: number) =>
    translationBatches(Array(count).fill('a'.repeat(length))).map((batch) => batch.length);
  const withEndAt = (at: number) => sendableText(`${'a'.repeat(at)}. ${'b'.repeat(900)}`)?.length;
  // Pins the hash, as a different result would orphan every stored translation.
  expect(textHash('abc')).toBe('1dtlchkfkb1.186f8ts8naa.3');
  // A sentence end at 450 keeps 451 characters, its full stop included. One at 150 leaves too
  // little, so the text is cut at 600.
  expect([withEndAt(450), withEndAt(150)]).toEqual([451, 600]);
  // Seventeen short texts hit the limit of 16 a batch; eight of 500 characters fill the 4000
  // exactly, and the ninth opens a new batch.
  expect([sizes(17, 100), sizes(10, 500)]).toEqual([
    [16, 1],
    [8, 2],
  ]);
});

test('the embedder paces its passages, keeps refused texts in place, and takes no other model', async () => {
  const { cloud, ai, clock, timing } = await setUp();
  const embedder = new CloudflareEmbedder({ ai, ...timing });
  const vectors = await embedder.embed(['xxx', ...Array(129).fill('soirée calme')], 'passage');
  // A refused text keeps its place as a vector of length 0, while an embedded one has length 1.
  expect(vectors.slice(0, 2).map((vector) => Math.round(Math.hypot(...vector)))).toEqual([0, 1]);
  // Three requests take two pauses: there is none before the first or after the last.
  expect([vectors.length, cloud.requests.length, clock.sleeps]).toEqual([130, 3, [1200, 1200]]);

  const refused = await embedder.embed(['xxx', 'Un film érotique'], 'passage');
  expect([refused.map((vector) => Math.hypot(...vector)), cloud.requests.length]).toEqual([[0, 0], 3]);

  await embedder.embed(['calme'], 'query');
  cloud.misbehave('/', { json: { model: 'other', dims: 1, vectors: [[1]] } });
  // The repeated query resolves although the cloud now names another model, so it doesn't depend
  // on the new reply. A new query does, and rejects.
  await expect(embedder.embed(['calme'], 'query')).resolves.toHaveLength(1);
  await expect(embedder.embed(['autre'], 'query')).rejects.toThrow('a changé');
});
