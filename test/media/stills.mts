/*
 * Writes the pictures and subtitles as files into the folder given as first argument, or the
 * current one: one live still, sixteen film stills and an SRT file per language.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { drawStill } from '@test/stand-ins/art/poster';
import { cycleThrough } from '@test/stand-ins/random';

const FILM_PICTURES = 16;
const GENRES = ['Aventure', 'Policier', 'Science-fiction', 'Western', 'Romance', 'Documentaire'];
const CUES = 360;
const CUE_EVERY_S = 5;
const LINES = {
  fre: ['Tu es en retard.', 'La route était longue.', 'Alors, on y va ?', 'Pas avant l’aube.'],
  eng: ['You are late.', 'It was a long road.', 'So, shall we go?', 'Not before dawn.'],
};

const save = (name: string, text: string) => writeFileSync(join(process.argv[2] ?? '.', name), text);
/**
 * Cuts the time of day out of an ISO date: 65 gives "00:01:05,000". It would start over after 24
 * hours.
 */
const stamp = (seconds: number) => `${new Date(seconds * 1000).toISOString().slice(11, 19)},000`;

save('live.svg', drawStill({ title: 'Direct', genre: 'Aventure' }, 1));
for (let index = 0; index < FILM_PICTURES; index++) {
  save(`film-${index}.svg`, drawStill({ title: `Film ${index}`, genre: cycleThrough(GENRES, index) }, index));
}
for (const [language, lines] of Object.entries(LINES)) {
  // Each cue lasts four of its five seconds. The last, number 360, runs from 00:29:55 to 00:29:59.
  const cues = Array.from({ length: CUES }, (_, index) => {
    const start = index * CUE_EVERY_S;
    return `${index + 1}\n${stamp(start)} --> ${stamp(start + CUE_EVERY_S - 1)}\n${cycleThrough(lines, index)}\n`;
  });
  save(`${language}.srt`, cues.join('\n'));
}
