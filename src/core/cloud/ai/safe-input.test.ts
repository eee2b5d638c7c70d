/*
 * Tests what may leave for the AI: questions, free text and candidate works. Scrubbing is checked
 * by examples, against a plain set of patterns, and for speed on long input.
 */
import { expect, test } from 'vitest';
import { collapseSpaces, hashString } from '@/core/base';
import { safeCandidates, safeQuestion } from './safe-input';
import { scrubText } from './scrub-text';

// Null means that nothing is sent, either because scrubbing left no text or because the question
// looks adult. Long questions are cut at 300 characters.
test.each([
  ['un film http://tv.test/a?b=c drôle', 'un film drôle'],
  ['voir jean:S3cret@tv.test ce soir', 'voir tv.test ce soir'],
  ['écrire à jean@mail.test, vite', 'écrire à vite'],
  ['API-Key : abc et Password=xyz\u0007fin', 'et fin'],
  ['WWW.tv.test', null],
  ['un film Érotique', null],
  ['pour les 18+', null],
  ['a'.repeat(500), 'a'.repeat(300)],
])('the question %j leaves as %j', (question, sent) => {
  expect(safeQuestion(question)).toBe(sent);
});

test('scrubbing gives what the plain patterns give', () => {
  // Applied in this order, each to what the one before left, with a space in place of every match.
  const PLAIN = [
    /\b(?:[a-z][a-z0-9+.-]*:\/\/|www\.)\S*/gi,
    /\b[\w.-]+:[^\s@/]+@/g,
    /\S+@\S+\.\S+/g,
    /\b(?:user|username|pass|password|pwd|token|secret|api[_-]?key)\s*[=:]\s*\S+/gi,
  ];
  // Fragments that begin, join or break the patterns, so random rows of twelve often come close to
  // a match. The hash makes the same texts on each run, so a failure can be repeated.
  const PIECES = ['a', 'B', '1', 'é', '_', '.', '-', '+', ':', '@', '/', ' ', '://', 'www.', 'pass', '='];
  for (let seed = 0; seed < 30_000; seed++) {
    const text = Array.from(
      { length: 12 },
      (_, at) => PIECES[(hashString(`${at}|${seed}|x`) >>> 12) % PIECES.length],
    ).join('');
    const plain = collapseSpaces(PLAIN.reduce((rest, pattern) => rest.replace(pattern, ' '), text));
    expect(scrubText(text), text).toBe(plain);
  }
});

// Repeats that make a pattern start over at each position, where the time could grow with the
// square of the length.
test.each(['a@', 'a.', 'a:', 'a-', 'pass '])('a long run of %j is scrubbed at once', (piece) => {
  const startedAt = performance.now();
  scrubText(`${piece.repeat(100_000)}@`);
  expect(performance.now() - startedAt).toBeLessThan(2000);
});

test('adult works, repeats and empty fields never become candidates', () => {
  const works = [
    { id: 'a', title: 'Nuit', genres: [' adultes '] },
    { id: 'b', title: 'Jour', adult: true },
    { id: 'c', title: 'Soir', plot: 'Un porno.' },
    { id: 'd', title: 'Aube www.pub.test', year: 0, genres: ['', 'Drame'], plot: null },
    { id: 'd', title: 'Encore' },
  ];
  // The year 0, the empty genre and the null plot are left out, and the second "d" is dropped for
  // its repeated id.
  expect(safeCandidates(works)).toEqual([{ id: 'd', title: 'Aube', genres: ['Drame'] }]);
});
