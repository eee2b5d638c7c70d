/*
 * Checks that guide programmes are tied to the right scoreboard match, first by their title and
 * then by their text, and that known clubs get their French label. Programme starts are minutes
 * counted from time 0, so the cases at the edges of the window hold only if scoreboardMatch puts
 * the kick-off at 0 too.
 */
import { scoreboardMatch } from '@test/support/scoreboard-match';
import { expect, test } from 'vitest';
import { MINUTE_MS } from '@/core/base';
import { linkProgramme } from './link-match';
import { programmeShowsMatch } from './programme-shows-match';
import { knownClubs, localizeSides } from './side-identity';

const CLASSICO = scoreboardMatch(
  { name: 'Paris Saint-Germain', shortName: 'Paris SG', abbreviation: 'PSG' },
  { name: 'Olympique de Marseille', shortName: 'Marseille', abbreviation: 'OM' },
);
const FREIBURG = { name: 'SC Freiburg', shortName: 'Freiburg' };
const NBA = scoreboardMatch('Lakers', 'Celtics', { sport: 'basket' });

function programme(title: string, startMin = 0, description: string | null = null) {
  return { title, start: startMin * MINUTE_MS, description, category: null };
}

// The first four rows sit on either side of the window, whose two ends, 75 minutes before and 30
// after, still count. "Paris" doesn't link to PSG because a name that could mean two clubs names
// neither. Basketball has no club table, so "LA Lakers" is compared whole with "Lakers" and fails.
test.each([
  ['PSG - OM', -75, CLASSICO, true],
  ['OM - PSG', 30, CLASSICO, true],
  ['PSG - OM', -76, CLASSICO, false],
  ['PSG - OM', 31, CLASSICO, false],
  ['PSG - Lens', 0, CLASSICO, false],
  ['Rugby : Toulouse - Lyon', 0, scoreboardMatch('Toulouse', 'Lyon'), false],
  ['Foot : Francfort - Bayern', 0, scoreboardMatch('Eintracht Frankfurt', 'Bayern München'), true],
  ['Foot : Juventus Turin - Benfica Lisbonne', 0, scoreboardMatch('Juventus', 'Benfica'), true],
  ['Foot : Sporting Club Portugal - Mayence', 0, scoreboardMatch('Sporting CP', 'Mainz'), true],
  ['Foot : AEK Athènes / Union Saint-Gilloise', 0, scoreboardMatch('AEK Athens', 'Union St.-Gilloise'), true],
  ['Bundesliga : Freiburg v Bayern', 0, localizeSides(scoreboardMatch(FREIBURG, 'Bayern Munich')), true],
  ['Rugby : Montpellier - Pau', 0, scoreboardMatch('Montpellier Herault', 'Pau', { sport: 'rugby' }), true],
  ['Foot : France - Belgique', 0, localizeSides(scoreboardMatch('France', 'Belgium')), true],
  ['Foot : Tchéquie - USA', 0, localizeSides(scoreboardMatch('Czechia', 'United States')), true],
  ['PSG - Metz', 0, scoreboardMatch('Paris', 'Metz'), false],
  ['NBA : Lakers - Celtics', 0, NBA, true],
  ['NBA : LA Lakers - Boston', 0, NBA, false],
])('"%s", %i minutes after kick-off (case %#)', (title, startMin, match, isLinked) => {
  expect(linkProgramme(programme(title, startMin), [match])).toBe(isLinked ? match : null);
});

test('a programme that fits two matches links to neither; one match listed twice is one', () => {
  // Another id makes it a second match, so neither is chosen; the copy on the next line keeps its
  // id and counts as the same one.
  expect(linkProgramme(programme('PSG - OM'), [CLASSICO, { ...CLASSICO, id: 'women' }])).toBeNull();
  expect(linkProgramme(programme('PSG - OM'), [CLASSICO, { ...CLASSICO }])).toEqual(CLASSICO);
});

// The title "Soirée foot" names no sides, so the description decides. "OM" is below the three
// letters that an abbreviation needs, and "Marseillets" fails because names are looked for with a
// space on each side.
test.each([
  ['Le PSG reçoit Marseille.', 0, true],
  ['Le PSG reçoit Marseille.', 31, false],
  ['Le PSG reçoit l’OM.', 0, false],
  ['Le PSG reçoit les Marseillets.', 0, false],
])('the description "%s", %i minutes after kick-off, shows the match: %s', (text, startMin, shows) => {
  expect(programmeShowsMatch(CLASSICO, programme('Soirée foot', startMin, text))).toBe(shows);
});

test('known clubs get their French label, in the sports that have a club table', () => {
  // The score is there to show that the side's other fields survive the new label.
  const match = scoreboardMatch({ name: 'FC Barcelona', shortName: 'Barcelona', score: 2 }, 'Paris');
  expect(localizeSides(match)).toMatchObject({
    home: { name: 'FC Barcelona', shortName: 'Barcelone', score: 2 },
    away: { shortName: 'Paris' },
  });
  expect(knownClubs(match)).toBe(1);

  const basket = { ...match, sport: 'basket' } as const;
  expect(localizeSides(basket)).toEqual(basket);
  expect(knownClubs(basket)).toBe(0);
});
