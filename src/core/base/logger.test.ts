import { expect, test } from 'vitest';
import { createLogger, createMemorySink } from './logger';

const LINK = 'http://tv.example/get.php?password=secret';
const MASKED_LINK = 'http://tv.example/get.php?password=•••';

test('a child logs under its own scope, from the same level on, into a sink that keeps the newest', () => {
  const { sink, records } = createMemorySink(2);
  const logger = createLogger(sink, { now: () => 7 })
    .child('a')
    .child('b');
  logger.info('first');
  logger.warn('second');
  logger.error('third', { count: 3 });
  logger.debug('too quiet');

  expect(records()).toEqual([
    { level: 'warn', scope: 'ivro.a.b', event: 'second', fields: {}, at: 7 },
    { level: 'error', scope: 'ivro.a.b', event: 'third', fields: { count: 3 }, at: 7 },
  ]);
});

test('no secret reaches the sink, wherever it hides', () => {
  const { sink, records } = createMemorySink();
  const loop: Record<string, unknown> = {};
  loop.self = loop;
  createLogger(sink).warn(`failed ${LINK}`, {
    nested: [{ link: LINK, accessToken: 'secret' }],
    password: 1234,
    credentials: { a: 'secret' },
    error: new Error(LINK, { cause: new Error('secret') }),
    loop,
  });

  expect(records()[0]).toMatchObject({
    event: `failed ${MASKED_LINK}`,
    fields: {
      nested: [{ link: MASKED_LINK, accessToken: '•••' }],
      password: '•••',
      credentials: '•••',
      error: `Error: ${MASKED_LINK}`,
    },
  });
});
