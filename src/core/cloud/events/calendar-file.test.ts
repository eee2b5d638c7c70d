/*
 * Checks the calendar text by reading it back with ical.js, so escaping and folding are judged by
 * another implementation. Exact strings are used only where the position of a fold matters.
 */
import { nearbyEvent } from '@test/support/feed-items';
import ICAL from 'ical.js';
import { expect, test } from 'vitest';
import { buildIcs } from './calendar-file';

function readBack(text: string) {
  const [event, ...others] = ICAL.Component.fromString(text).getAllSubcomponents('vevent');
  expect(others).toEqual([]);
  return new ICAL.Event(event);
}

test('an independent parser reads the event back', () => {
  const event = nearbyEvent('tm/12 ab', {
    title: `Rock, Paris; live \\ ${'été 🎸 '.repeat(30)}fin`,
    startsAt: Date.UTC(2026, 6, 14, 20, 30, 15, 900),
    url: 'https://billets.example/a?places=1,2;3',
  });
  const text = buildIcs(event, 0);
  const read = readBack(text);
  // The slash and the space of the id are dropped, which gives tm12ab.
  expect([read.uid, read.summary, read.location]).toEqual(['tm12ab@ivro', event.title, 'Zénith, Paris']);
  // The 900 milliseconds disappear, and the end is three hours after the start.
  expect([`${read.startDate}`, `${read.endDate}`]).toEqual(['2026-07-14T20:30:15Z', '2026-07-14T23:30:15Z']);
  expect(read.description).toBe(`Billets et infos : ${event.url}`);
  expect(read.component.getFirstPropertyValue('url')).toBe(event.url);
  // A character cut in two would leave a lone surrogate, which isWellFormed detects.
  expect(text.split('\r\n').filter((line) => Buffer.byteLength(line) > 75 || !line.isWellFormed())).toEqual(
    [],
  );
});

test.each(['\r', '\n', '\r\n'])('the line break %j cannot start a line of the file', (lineBreak) => {
  const text = buildIcs(nearbyEvent('a', { title: `Gala${lineBreak}END:VEVENT` }), 0);
  expect(readBack(text).summary).toBe('Gala\nEND:VEVENT');
});

test('a line is filled to 75 bytes, without splitting a character', () => {
  const withTitle = (title: string) => buildIcs(nearbyEvent('a', { title }), 0);
  // "SUMMARY:" takes 8 bytes, leaving 67. A continuation starts with a space, leaving 74.
  expect(withTitle('x'.repeat(150))).toContain(`SUMMARY:${'x'.repeat(67)}\r\n ${'x'.repeat(74)}\r\n x`);
  expect(withTitle(`${'x'.repeat(66)}é`)).toContain(`${'x'.repeat(66)}\r\n é\r\n`);
});
