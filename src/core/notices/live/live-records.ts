/*
 * Keeps two expiring records in the key-value store: the matches the user opened, and the keys of
 * the events already announced. Expired and malformed members are left out on each read and
 * disappear from the store with the next write, so no separate clean-up is needed. Claiming goes
 * through one `update`, which decides what is new and records it from the same stored value.
 */
import { DAY_MS, HOUR_MS, isRecord, type LiveMatch } from '@/core/base';
import type { ScoreEvent } from '@/core/sports';
import type { KeyValueRepository } from '@/core/store';

const OPENED_KEEP_MS = 18 * HOUR_MS;
const LEDGER_KEEP_MS = DAY_MS;

const OPENED_KEY = 'notices.live.opened';
const LEDGER_KEY = 'notices.live.ledger';

type OpenedMatch = { match: LiveMatch; at: number };

/** The matches that the user opened lately, as they were then. */
export async function readOpenedMatches(kv: KeyValueRepository, now: number): Promise<LiveMatch[]> {
  return Object.values(openedFrom(await kv.get(OPENED_KEY), now)).map(({ match }) => match);
}

export async function recordOpenedMatch(
  kv: KeyValueRepository,
  match: LiveMatch,
  now: number,
): Promise<void> {
  // Opening a match again restarts its 18 hours and replaces the older snapshot.
  await kv.update(OPENED_KEY, (stored) => ({ ...openedFrom(stored, now), [match.id]: { match, at: now } }));
}

/** Returns the events that were not delivered yet, and records them as delivered now. */
export async function claimEvents(
  kv: KeyValueRepository,
  events: readonly ScoreEvent[],
  now: number,
): Promise<ScoreEvent[]> {
  let claimed: ScoreEvent[] = [];
  if (events.length === 0) return claimed;
  await kv.update(LEDGER_KEY, (stored) => {
    const ledger = membersWhere(
      stored,
      (at): at is number => typeof at === 'number' && now - at <= LEDGER_KEEP_MS,
    );
    // A key claimed at 20:00 is refused until 20:00 the next day; after that it has left the
    // ledger and could be claimed again.
    claimed = events.filter(({ key }) => !Object.hasOwn(ledger, key));
    return { ...ledger, ...Object.fromEntries(claimed.map(({ key }) => [key, now])) };
  });
  return claimed;
}

function openedFrom(stored: unknown, now: number): Record<string, OpenedMatch> {
  return membersWhere(
    stored,
    (entry): entry is OpenedMatch => isOpenedMatch(entry) && now - entry.at < OPENED_KEEP_MS,
  );
}

/**
 * Entries are checked one by one, so a malformed one is dropped without losing the rest.
 */
function isOpenedMatch(value: unknown): value is OpenedMatch {
  if (!isRecord(value) || !isRecord(value.match) || typeof value.at !== 'number') return false;
  const { id, league, startsAt } = value.match;
  return typeof id === 'string' && typeof league === 'string' && Number.isFinite(startsAt);
}

function membersWhere<T>(stored: unknown, isKept: (value: unknown) => value is T): Record<string, T> {
  const members = Object.entries(isRecord(stored) ? stored : {});
  return Object.fromEntries(members.filter((member): member is [string, T] => isKept(member[1])));
}
