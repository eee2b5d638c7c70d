import { findCompetition, isAroundTheMatch, plainTeamKey, teamKeysFor } from '@/core/import';
import type { Interest } from '@/core/store';
import type { ProgrammeSubject } from './subject';
import { padded, toTerms } from './terms';

/** An alias that two clubs share means the one that the label names: "paris" is not Paris FC to a fan of PSG. */
export const teamKeysOf = oncePerRecord(({ label, terms }: Interest): ReadonlySet<string> => {
  const labelled = teamKeysFor(label);
  const keys = [label, ...terms].flatMap((name) => {
    const clubs = teamKeysFor(name);
    const own = clubs.filter((key) => labelled.includes(key));
    return [...(own.length > 0 ? own : clubs), plainTeamKey(name)];
  });
  return new Set(keys.filter(Boolean));
});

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

/** Cached, because a scan tries every interest against every programme. */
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
