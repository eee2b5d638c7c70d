/*
 * Runs `detectLanguage` on real parsed names and groups, so a case covers both the parsing and the
 * weighing of clues. Each row gives the clues, then the expected language, confidence and
 * evidence.
 */
import { expect, test } from 'vitest';
import { parseGroup } from '@/core/catalogue/names/parse-group';
import { parseName } from '@/core/catalogue/names/parse-name';
import { detectLanguage, type LanguageInput } from './language';

/**
 * Names and groups are written as plain text here, and `detect` parses them into what
 * `LanguageInput` asks for.
 */
type Clues = Partial<Omit<LanguageInput, 'name' | 'group'>> & { name?: string; group?: string };

/**
 * The spread comes last so that a row's clues replace the nulls. The default name carries no
 * language clue of its own, which leaves the other clues to be tested alone.
 */
function detect({ name = 'Chaîne', group, ...clues }: Clues) {
  return detectLanguage({
    name: parseName(name),
    group: group ? parseGroup(group) : null,
    tvgLanguage: null,
    tvgCountry: null,
    tvgId: null,
    knownLanguage: null,
    groupMajority: null,
    ...clues,
  });
}

// Confidence is the best score less half the runner-up's. "FR | Une" in "UK | NEWS" has French at
// 0.75 and English at 0.6, so 0.75 - 0.3 = 0.45. Agreeing clues multiply their doubts: "Film MULTI
// FR" has 0.85 and 0.75, so 1 - 0.15 × 0.25 = 0.9625, rounded to 0.963. A change to a weight
// therefore shifts many rows.
test.each<[Clues, string, number, string[]]>([
  [{ name: 'Film MULTI' }, 'und', 0, []],
  [
    { name: 'FR: TF1 HD', group: 'FRANCE', tvgId: 'TF1.fr', knownLanguage: 'fr' },
    'fr',
    0.97,
    ['FR |', 'FRANCE', 'TF1.fr', 'TF1'],
  ],
  [{ name: 'BE | Une' }, 'fr', 0.225, ['BE |', 'BE |']],
  [{ name: 'CA | Une' }, 'en', 0.225, ['CA |', 'CA |']],
  [{ name: 'Une CH' }, 'fr', 0.337, ['CH', 'CH', 'CH']],
  [{ name: 'FR | Une', group: 'UK | NEWS' }, 'fr', 0.45, ['FR |', 'UK | NEWS']],
  [{ name: 'Film MULTI FR' }, 'fr', 0.963, ['MULTI FR', 'FR']],
  [{ name: 'Film VOSTFR' }, 'fr', 0.55, ['VOSTFR']],
  [{ name: 'Le_Film_en_français' }, 'fr', 0.85, ['in french']],
  [{ name: 'CA: ICI RDI (FR)' }, 'fr', 0.723, ['in french', 'CA |', 'CA |']],
  [{ name: '[FR] Une' }, 'fr', 0.75, ['FR |']],
  [{ name: 'Film en anglais' }, 'en', 0.75, ['in english']],
  [{ name: 'Первый канал' }, 'ru', 0.8, ['non-latin script']],
  [{ name: '東京テレビ' }, 'ja', 0.8, ['non-latin script']],
  [{ group: 'SPORT FRANCE ENGLISH' }, 'en', 0.3, ['FRANCE', 'ENGLISH']],
  [{ group: 'ENGLISH MOVIES' }, 'en', 0.6, ['ENGLISH MOVIES']],
  [{ group: 'CA-FR | SPORTS' }, 'fr', 0.6, ['CA-FR | SPORTS']],
  [{ group: 'AFRICA-FR' }, 'fr', 0.638, ['AFRICA-FR', 'AFRICA-FR', 'FR']],
  [{ group: 'Films in English' }, 'en', 0.15, ['English']],
  [{ group: 'Films en vedette' }, 'und', 0, []],
  [{ group: 'EN FAMILLE' }, 'und', 0, []],
  [{ group: 'FILMS EN VF' }, 'fr', 0.7, ['FILMS EN VF']],
  [{ group: 'LA FRANCE' }, 'fr', 0.6, ['FRANCE']],
  [{ group: 'MOVIES EN' }, 'en', 0.6, ['EN']],
  [{ group: 'Films Turkish TR' }, 'tr', 0.6, ['Turkish']],
  [{ group: 'FILMS VOSTFR' }, 'fr', 0.7, ['FILMS VOSTFR']],
  [{ group: 'FILMS MULTI FR' }, 'fr', 0.94, ['MULTI FR', 'FR']],
  [{ tvgLanguage: 'French' }, 'fr', 0.9, ['tvg-language=French']],
  [{ tvgCountry: 'BE' }, 'fr', 0.169, ['tvg-country=BE', 'tvg-country=BE']],
  [{ tvgId: 'BBCOne.UK' }, 'en', 0.4, ['BBCOne.UK']],
  [{ tvgId: 'TF1.fr@SD' }, 'fr', 0.4, ['TF1.fr@SD']],
  [{ tvgId: 'BlueBloods.de@FR' }, 'fr', 0.4, ['BlueBloods.de@FR']],
  [{ tvgId: 'RTL.de@BE' }, 'de', 0.4, ['RTL.de@BE']],
  [{ tvgId: 'TF1.be' }, 'und', 0, []],
  [{ groupMajority: { language: 'fr', share: 0.9 } }, 'fr', 0.315, ['90% of group']],
  [{ groupMajority: { language: 'fr', share: 0.79 } }, 'und', 0, []],
])('%j gives %s at %d', (clues, language, confidence, evidence) => {
  const guess = detect(clues);
  expect(guess).toMatchObject({ language, confidence });
  // Order matters here: the evidence must come in the order in which `detectLanguage` gathers its
  // signals.
  expect(guess.signals.map((signal) => signal.evidence)).toEqual(evidence);
});
