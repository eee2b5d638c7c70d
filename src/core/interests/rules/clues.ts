import { findCompetition, isAroundTheMatch, plainTeamKey, teamKeysFor } from '@/core/import';
import type { Interest } from '@/core/store';
import type { ProgrammeSubject } from './subject';
import { padded, toTerms } from './terms';

export const teamKeysOf = oncePerRecord(
  ({ label, terms }: Interest) =>
    new Set([label, ...terms].flatMap((name) => [...teamKeysFor(name), plainTeamKey(name)]).filter(Boolean)),
);

export const competitionLabelsOf = oncePerRecord(
  ({ label, terms }: Interest) =>
    new Set([label, ...[label, ...terms].flatMap((name) => findCompetition(name)?.label ?? [])]),
);

/** Folded again, since a record may come from a backup or another device. */
export const paddedTermsOf = oncePerRecord(({ terms }: Interest) => toTerms(terms).map(padded));

/** Null also for a summary, a replay or another show around the matches. */
export const competitionInTitle = oncePerRecord(({ title }: ProgrammeSubject) => {
  const named = findCompetition(title);
  return named && !isAroundTheMatch(title) ? named.label : null;
});

/** A scan tries every interest against every programme. */
function oncePerRecord<Source extends object, Clue>(
  read: (source: Source) => Clue,
): (source: Source) => Clue {
  const known = new WeakMap<Source, Clue>();
  return (source) => {
    let clue = known.get(source);
    if (clue === undefined) {
      clue = read(source);
      known.set(source, clue);
    }
    return clue;
  };
}
