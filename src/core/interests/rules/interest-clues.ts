import { findCompetition, plainTeamKey, teamKeysFor } from '@/core/import';
import type { Interest } from '@/core/store';
import { padded, toTerms } from './terms';

export const teamKeysOf = oncePerRecord(
  ({ label, terms }) =>
    new Set([label, ...terms].flatMap((name) => [...teamKeysFor(name), plainTeamKey(name)]).filter(Boolean)),
);

export const competitionLabelsOf = oncePerRecord(
  ({ label, terms }) =>
    new Set([label, ...[label, ...terms].flatMap((name) => findCompetition(name)?.label ?? [])]),
);

/** Folded again, since a record may come from a backup or another device. */
export const paddedTermsOf = oncePerRecord(({ terms }) => toTerms(terms).map(padded));

/** A scan tries each interest against tens of thousands of programmes. */
function oncePerRecord<Clues>(read: (interest: Interest) => Clues): (interest: Interest) => Clues {
  const known = new WeakMap<Interest, Clues>();
  return (interest) => {
    let clues = known.get(interest);
    if (clues === undefined) {
      clues = read(interest);
      known.set(interest, clues);
    }
    return clues;
  };
}
