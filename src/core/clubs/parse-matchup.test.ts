/*
 * Checks how a programme title and its guide category are read as a match, first with titles that
 * give one, then with titles that must give null. The later tests go to the lookups underneath,
 * which find a competition or the clubs behind a name. The club and competition lists are the real
 * ones, so a change to an alias or to a word list can turn a row here. parseMatchup remembers its
 * readings by title and category, and no row depends on the order in which they run.
 */
import { expect, test } from 'vitest';
import { findCompetition, listCompetitions } from './competitions';
import { parseMatchup } from './parse-matchup';
import { listTeams, plainTeamKey, teamKeysFor } from './teams';

/**
 * The expected keys of both sides, home first. A club known in the sport has the sport before its
 * name, any other side just its plain name, as in "grenoble|rouen".
 */
const PSG_OM = 'football:psg|football:om';
const LENS_LILLE = 'football:lens|football:lille';

// The only test that compares the whole reading, labels included. The no-break spaces before the
// colon and the hyphen must count as spaces, or the title would not split. One unknown side is
// enough here, since "Ligue 1" is itself a signal and makes the reading strong.
test('a title gives its sides, competition and sport', () => {
  expect(parseMatchup('Ligue 1\u00a0: Paris SG\u00a0- Le Mans')).toEqual({
    home: { key: 'football:psg', label: 'PSG', known: true },
    away: { key: 'le mans', label: 'Le Mans', known: false },
    competition: 'Ligue 1',
    sport: 'football',
    strength: 'strong',
  });
});

// Many rows come in pairs that differ in one thing. "Top 14" beats a category that names football
// first, because no other sport has it, while "Coupe de France" yields to the category "Handball".
// "Écosse / Irlande" is strong in "Sport, Rugby", but weak in "Sport", which names no particular
// sport, and weak without the spaces around the slash. "Nantes - Barcelone" is strong in handball
// although its keys are plain: both names belong to clubs of some sport, and the category names
// one.
test.each([
  ['PSG - OM', null, PSG_OM, { sport: 'football', competition: null, strength: 'strong' }],
  ['Paris/Marseille', null, PSG_OM, {}],
  ['PSG contre OM (Ligue des champions)', null, PSG_OM, { competition: 'Ligue des champions' }],
  ['PSG vs. OM [VF]', null, PSG_OM, { competition: null }],
  ['Foot : PSG - OM', 'Magazine', PSG_OM, { competition: null }],
  ['Foot 21:00 : PSG – OM, 1/8 de finale', null, PSG_OM, {}],
  ['Football : Ligue 1 McDonald’s | Lens / Lille', null, LENS_LILLE, { competition: 'Ligue 1' }],
  ['Football | Club Bruges - Ajax', 'Magazine', 'football:bruges|football:ajax', {}],
  ['Lens - Lille | Direct - HD', null, LENS_LILLE, {}],
  ['Ligue 1 | Grenoble - Rouen | 21:00', null, 'grenoble|rouen', { competition: 'Ligue 1' }],
  [
    'PSG / OM : Football. Ligue des champions. 8e de finale',
    null,
    PSG_OM,
    { competition: 'Ligue des champions', strength: 'strong' },
  ],
  ['Grenoble / Rouen : Hockey sur glace. Finale', null, 'grenoble|rouen', { sport: 'hockey' }],
  ['Sport : Football. Ligue 1 : Lens / Lille', null, LENS_LILLE, {}],
  ['Football : Ligue 1 McDonald’s - PSG / OM', null, PSG_OM, { competition: 'Ligue 1' }],
  ['Football : Liga : Real Madrid v Gérone ᴸᶦᵛᵉ', null, 'football:real-madrid|gerone', {}],
  ['Le match de la semaine en direct : A - B', null, 'a|b', { competition: 'semaine', strength: 'strong' }],
  ['Lens - Lille, 12e journée', null, LENS_LILLE, {}],
  ['Coupe de France : Lens - Lille - 32es de finale', null, LENS_LILLE, {}],
  ['Lens - Lille en direct', null, LENS_LILLE, {}],
  ['Lens - Lille en différé', null, LENS_LILLE, {}],
  ['Paris FC - AS Saint-Étienne', null, 'football:paris-fc|football:saint-etienne', {}],
  ['Toulouse - Lyon', 'Rugby', 'rugby:toulouse|rugby:lyon', { strength: 'strong' }],
  ['Toulouse - Clermont - direct', null, 'rugby:toulouse|rugby:clermont', { sport: 'rugby' }],
  ['Handball : Ligue des champions : PSG - Barcelone', null, 'psg|barcelone', { sport: 'handball' }],
  ['Coupe de France : PSG - Nantes', 'Handball', 'psg|nantes', { sport: 'handball' }],
  ['Top 14 : Toulouse - Lyon', 'Football, Rugby', 'rugby:toulouse|rugby:lyon', { sport: 'rugby' }],
  ['Basket-ball : Monaco - Paris', 'Sport', 'monaco|paris', { sport: 'basket', competition: null }],
  ['Football américain : A - B', null, 'a|b', { sport: 'american-football', competition: null }],
  ['A - B', 'Football américain', 'a|b', { sport: 'american-football' }],
  ['Hockey sur glace : NHL : A - B', null, 'a|b', { sport: 'hockey', competition: 'NHL' }],
  [
    'Euroligue : Monaco - Olympiakos',
    'Sport',
    'monaco|olympiakos',
    { sport: 'basket', competition: 'Euroligue' },
  ],
  ['Betclic Élite : Monaco - Paris', null, 'monaco|paris', { sport: 'basket', competition: 'Betclic Élite' }],
  ['Starligue : PSG - Nantes', 'Sport', 'psg|nantes', { sport: 'handball' }],
  ['Bundesliga 2 : A - B', null, 'a|b', { sport: 'football', competition: 'Bundesliga 2' }],
  ['Bundesliga 2 : A - B', 'Handball', 'a|b', { sport: 'handball' }],
  ['Football : Équipe de France - Italie', null, 'france|italie', {}],
  ['France - Irlande', 'Rugby', 'france|irlande', { sport: 'rugby', strength: 'weak' }],
  ['Nantes - Barcelone', 'Sport, Handball', 'nantes|barcelone', { sport: 'handball', strength: 'strong' }],
  ['Écosse / Irlande', 'Sport, Rugby', 'ecosse|irlande', { sport: 'rugby', strength: 'strong' }],
  ['Écosse / Irlande', 'Sport', 'ecosse|irlande', { strength: 'weak' }],
  ['Écosse/Irlande', 'Rugby', 'ecosse|irlande', { strength: 'weak' }],
  [
    'Tournoi des 6 Nations : France - Irlande',
    null,
    'france|irlande',
    { sport: 'rugby', strength: 'strong' },
  ],
])('"%s" in the category %s reads as %s', (title, category, keys, reading) => {
  const matchup = parseMatchup(title, category);
  // Without a match this compares "undefined|undefined", so the failure shows the title's row and
  // not a thrown error.
  expect(`${matchup?.home.key}|${matchup?.away.key}`).toBe(keys);
  // Looks only at the fields that a row lists, so {} leaves competition, sport and strength open.
  expect(matchup).toMatchObject(reading);
});

// Near misses of the rows above. "Toulouse - Lyon" alone could be football or rugby, and nothing
// else says that it is sport. "PSG - OM" in "Magazine sportif" has neither prefix nor bracket to
// outweigh the blocked genre, whereas "Foot : PSG - OM" in "Magazine" passes. "Paris - Nice" would
// be two football clubs, so a race named before the sides, after them or in the category has to
// rule it out. "PSG - Paris SG" gives the same key twice.
test.each([
  ['Toulouse - Lyon', null],
  ['Toulouse - Montpellier Hérault', null],
  ['France - Irlande', null],
  ['PSG - OM', 'Magazine sportif'],
  ['Résumé : PSG - OM', null],
  ['Mi-temps PSG - OM', null],
  ['PSG - OM : en direct', null],
  ['A - B - C', 'Football'],
  ['Cyclisme : Paris - Nice', 'Sport'],
  ['Course cycliste : Paris - Nice', null],
  ['Paris - Nice (cyclisme)', null],
  ['Paris - Nice | Cyclisme', 'Sport'],
  ['Coupe du monde - La folie / Les larmes', 'Documentaire'],
  ['Monaco - Nice', 'Sport / Cyclisme'],
  ['Monaco - Nice', 'Sports automobiles'],
  ['Course à pied : Marseille - Nice', 'Sport'],
  ['Tour de France, 21e étape : Monaco - Nice', null],
  ['FC Nantes - FC', 'Football'],
  ['PSG - Paris SG', null],
  ['Football - Nantes', 'Football'],
  ['Basket-ball - Euroligue', 'Sport'],
  ['Sport : Biathlon - Oslo', null],
  ['Foot : 2025 - 2026', null],
  ['Tennis : Roland-Garros - 1er tour', null],
  ['Tennis : Wimbledon - Court central', null],
  ['Tennis : Roland-Garros - Simple messieurs / Simple dames', null],
  [`Foot : PSG - ${'a'.repeat(41)}`, null],
  ['Foot : PSG - a b c d e f', null],
])('"%s" in the category %s is no match', (title, category) => {
  expect(parseMatchup(title, category)).toBeNull();
});

// undefined stands for no competition found. The name alone is not enough: a country, a sponsor or
// a number beside it can make it another league. "2. Bundesliga" is none of the listed
// competitions, yet parseMatchup still takes football from such a name.
test.each([
  ['UEFA Champions League', 'Ligue des champions'],
  ['Soirée C1', 'Ligue des champions'],
  ['Citroën C1', undefined],
  ['Bundesliga', 'Bundesliga'],
  ['Bundesliga, 2e journée', 'Bundesliga'],
  ['2. Bundesliga', undefined],
  ['Ligue 1 Tunisie', undefined],
  ['Ligue 1 d’Algérie', undefined],
  ['Ligue 1 Uber Eats', 'Ligue 1'],
  ['Liga Portugal', undefined],
  ['Liga Endesa', undefined],
  ['CONCACAF Champions Cup', undefined],
  ['mondial', 'Coupe du monde'],
  ['Mondial de l’auto', undefined],
])('"%s" is the competition %s', (text, label) => {
  expect(findCompetition(text)?.label).toBe(label);
});

// Guards the lists themselves. An alias added to two competitions fails here, as a text finds just
// one of them.
test('every alias finds its own competition or club', () => {
  for (const { label, aliases } of listCompetitions()) {
    for (const alias of aliases) expect(findCompetition(alias)?.label).toBe(label);
  }
  for (const { key, aliases } of listTeams()) {
    // Clubs may share an alias, as "Toulouse" does in football and rugby, so the key only has to
    // be among those found.
    for (const alias of aliases) expect(teamKeysFor(alias)).toContain(key);
  }
});

test('a name gives every club that it can mean', () => {
  // The order of the keys is part of what is checked, here and for "Paris" below. A sport as
  // second argument keeps the keys of that sport alone.
  expect(teamKeysFor('Toulouse')).toEqual(['football:toulouse', 'rugby:toulouse']);
  expect(teamKeysFor('Toulouse', 'rugby')).toEqual(['rugby:toulouse']);
  expect(teamKeysFor('Paris')).toEqual(['football:psg', 'football:paris-fc']);
  expect(teamKeysFor('Valence')).toEqual(['football:valence']);
  // A name that no listed club bears gives an empty list, not null. parseMatchup relies on this
  // when it tests the length.
  expect(teamKeysFor('Francfort')).toEqual([]);
  expect(plainTeamKey('AS Saint-Étienne')).toBe('saint etienne');
});
