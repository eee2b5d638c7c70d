/*
 * Checks the words shown around adding a download, and the order of steps once the rules are
 * accepted. The copy functions are called directly, while `acceptRulesAndRun` gets a fake job and
 * fake dependencies that log to one array, so a single comparison covers both wording and order.
 */
import { describe, expect, test } from 'vitest';
import { silentLogger } from '@/core/base';
import { DOWNLOAD_SETTINGS_DEFAULT, type EnqueueResult } from '@/core/downloads';
import { enqueueMessage, rulesLines } from './adding-copy';
import { acceptRulesAndRun, type EnqueueDeps } from './run-enqueue';

// The rows include nothing added, a plural, and failures after a partial success. A missing amount
// of 0 must leave no « il manque » behind.
test.each<[EnqueueResult, string]>([
  [{ ok: true, added: 0, already: 2 }, 'Déjà dans vos téléchargements.'],
  [{ ok: true, added: 3, already: 0 }, '3 épisodes ajoutés à vos téléchargements.'],
  [
    { ok: false, reason: 'quota', added: 2, missingBytes: 1.2e9 },
    '2 ajoutés. Espace de téléchargement plein : il manque 1,2\u202fGo. Supprimez un téléchargement ou agrandissez l’espace dans Réglages.',
  ],
  [{ ok: false, reason: 'space', added: 1, missingBytes: 0 }, '1 ajouté. Pas assez de place sur l’appareil.'],
  [{ ok: false, reason: 'unavailable', added: 0 }, 'Ce titre n’est pas disponible pour le moment.'],
])('%j is told as "%s"', (result, message) => {
  expect(enqueueMessage(result)).toBe(message);
});

// The empty row takes the defaults as they are, so it also fails if they stop naming both moments
// or 14 days.
test.each([
  [{}, 'supprime 24 h après la fin du film ou de l’épisode ou 14 jours après le téléchargement. Vous'],
  [{ afterWatching: false }, 'supprime 14 jours après le téléchargement. Vous'],
  [{ afterWatching: false, afterDays: null }, 'Rien n’est supprimé automatiquement'],
])('the deletion rule follows the settings %j', (settings, words) => {
  // The deletion rule is the last sentence, hence `at(-1)`.
  expect(rulesLines({ ...DOWNLOAD_SETTINGS_DEFAULT, ...settings }).at(-1)).toContain(words);
});

describe('once the rules are accepted', () => {
  const NOT_ADDED = 'error: Le téléchargement n’a pas pu être ajouté. Réessayez.';
  // A function, so that the rejection is made only when the tested code calls it and can catch it.
  const fail = () => Promise.reject(new Error('Disk'));

  // Each row swaps one dependency. Where that one rejects, the error toast is the only step
  // expected: a missing 'queued' shows that the job never ran.
  test.each<[string, Partial<EnqueueDeps['downloads']>, string[]]>([
    [
      'refused notifications cost only a word',
      { askNotifications: async () => 'denied' },
      [
        'ok: Sans notification, Ivro vous prévient dans l’écran Téléchargements.',
        'queued',
        'ok: Ajouté à vos téléchargements.',
        'felt',
      ],
    ],
    ['settings that cannot be saved are reported', { setSettings: fail }, [NOT_ADDED]],
    ['so is a failed question about notifications', { askNotifications: fail }, [NOT_ADDED]],
  ])('%s', async (_, downloads, expected) => {
    const steps: string[] = [];
    await acceptRulesAndRun(
      async () => {
        steps.push('queued');
        return { ok: true, added: 1, already: 0 };
      },
      {
        downloads: {
          setSettings: async () => DOWNLOAD_SETTINGS_DEFAULT,
          askNotifications: async () => 'granted',
          ...downloads,
        },
        // Filling in the default tone lets a toast called without one be compared as 'ok'.
        toast: (message, tone = 'ok') => steps.push(`${tone}: ${message}`),
        onAdded: () => steps.push('felt'),
        logger: silentLogger,
      },
    );
    expect(steps).toEqual(expected);
  });
});
