/*
 * Pins the exact French wording of playback failures, track languages, the audio language exam and
 * the "de" that elides before a vowel. The rows call the copy functions while the table is built,
 * so the test body only compares two values. The last test covers a kind outside the table.
 */
import { expect, test } from 'vitest';
import type { FailureKind } from './errors';
import { failureCopy, miniPlayerErrorText, playbackFailureCopy } from './failure-copy';
import { trackLanguagesCopy, vodAudioExamCopy } from './language-copy';
import { withDe } from './words';

// With a retry under way, the failure kind doesn't show: "storage" gives the retry title. The row
// whose last argument is false never played, so it keeps its failure title and changes only the
// action. Counts are rounded and grouped with a narrow no-break space: 1234.6 reads "1 235".
test.each([
  [miniPlayerErrorText(undefined, 'live'), 'Cette chaîne ne répond pas. Réessayer'],
  [miniPlayerErrorText('stream-unavailable', 'movie'), 'Ce film ne répond pas. Réessayer'],
  [miniPlayerErrorText('stream-unavailable', 'series'), 'Cet épisode ne répond pas. Réessayer'],
  [miniPlayerErrorText('no-internet', 'movie'), 'Vous êtes hors ligne. Réessayer'],
  [miniPlayerErrorText('storage', 'movie', true), 'Reprise de la lecture… Réessayer maintenant'],
  [miniPlayerErrorText('storage', 'live', true), 'Reconnexion au direct… Réessayer maintenant'],
  [
    miniPlayerErrorText('stream-unavailable', 'live', true, false),
    'Cette chaîne ne répond pas. Réessayer maintenant',
  ],
  [playbackFailureCopy('no-internet', 'live').body, 'Le direct reprendra dès le retour du réseau.'],
  [playbackFailureCopy('no-internet', 'movie').body, 'La lecture reprendra dès le retour du réseau.'],
  [trackLanguagesCopy(['fr', 'sv'], []), 'Audio : français, SV · Sans sous-titres'],
  [trackLanguagesCopy([], ['fr']), 'Sous-titres : français'],
  [trackLanguagesCopy(['fr'], undefined), undefined],
  [
    vodAudioExamCopy({ running: true, examined: 1234.6, total: 20000 }),
    'Analyse de la langue… 1\u202f235 / 20\u202f000 films.',
  ],
  [vodAudioExamCopy({ running: false, examined: 12, total: 40 }), 'Langue vérifiée pour 12 films sur 40.'],
  [vodAudioExamCopy({ running: false, examined: 1, total: 40 }), 'Langue vérifiée pour 1 film sur 40.'],
  [vodAudioExamCopy({ running: false, examined: 0, total: 40 }), undefined],
  [
    ['Ali Benali', 'Émile', 'Ørjan', 'Haaland', 'Yamal', 'Novak'].map(withDe).join(', '),
    'd’Ali Benali, d’Émile, d’Ørjan, de Haaland, de Yamal, de Novak',
  ],
])('%s', (text, expected) => {
  expect(text).toBe(expected);
});

// "constructor" is a name that plain objects inherit, so a lookup that ignored ownership would
// return a function instead of throwing.
test('a kind that does not exist has no copy', () => {
  expect(() => failureCopy('constructor' as FailureKind)).toThrow('Unknown failure kind constructor');
});
