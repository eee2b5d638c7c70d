/*
 * Checks which failures to open count as another tab holding the database's files.
 */
import { expect, test, vi } from 'vitest';
import { DatabaseInUseError } from '@/core/store';
import { openDeviceSqlite } from './device-sqlite.web';

/**
 * Hoisted because the tested module extends `Worker` and adds listeners while it loads.
 */
const refusal = vi.hoisted(() => {
  vi.stubGlobal('Worker', class {});
  vi.stubGlobal('addEventListener', () => {});
  return { words: '' };
});
vi.mock('./connection', () => ({ openConnection: async () => Promise.reject(new Error(refusal.words)) }));

test.each([
  [true, 'Access Handles cannot be created if there is another open Access Handle'],
  [true, 'Some AccessHandle is active'],
  [true, 'No modification allowed'],
  [false, 'disk I/O error'],
])('another tab has the files: %s, where the browser says "%s"', async (isHeld, words) => {
  vi.useFakeTimers();
  refusal.words = words;
  const failure = openDeviceSqlite('ivro.db').catch((error) => error);
  // Held files are retried every 100 ms until 5 seconds have passed on the fake clock; the disk
  // error is thrown at the first attempt.
  await vi.runAllTimersAsync();
  expect((await failure) instanceof DatabaseInUseError).toBe(isHeld);
});
