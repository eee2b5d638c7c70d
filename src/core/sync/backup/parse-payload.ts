/*
 * Turns decrypted bytes into a SetupPayload by passing the untyped JSON through small readers, one
 * per shape. The strict readers end in refuse, whose BackupError rejects the whole file. Some
 * parts are lenient instead: an unknown interest kind, an implausible watch month, an out-of-range
 * variant or a PIN record without a PIN is left out and the rest goes on. Sources are parsed
 * before the user data, because their count bounds the positions that variants may use.
 */
import { DAY_MS, ENTRY_KINDS, isFiniteNumber, isRecord, oneOf, readEntries, textsOf } from '@/core/base';
import { holdsPin, type SourceOrigin, type SourceSecret } from '@/core/device';
import { readIdentity, readRooms } from '@/core/picks';
import { rewardsFrom } from '@/core/rewards';
import { INTEREST_KINDS, type Interest, type SourceType, type WatchMonthRow } from '@/core/store';
import { fromUtf8 } from '@/core/sync/crypto/bytes';
import type { ItemRef } from '@/core/sync/items/item-ref';
import { alertSettingsFrom } from './alert-settings';
import { BackupError } from './backup-error';
import {
  type BackupPicks,
  type BackupSource,
  PAYLOAD_KIND,
  PAYLOAD_VERSION,
  type SetupPayload,
  type VariantRef,
} from './setup-payload';

const SOURCE_TYPES: readonly SourceType[] = ['m3u-url', 'm3u-file', 'xtream'];
/**
 * Anchored at both ends, with months 01 to 12: '2024-09' passes, '2024-9', '2024-13' and
 * '2024-09-01' don't.
 */
const MONTH = /^\d{4}-(0[1-9]|1[0-2])$/;
const LONGEST_MONTH_MS = 31 * DAY_MS;

/**
 * The unknown values force each field through a reader before it can enter the typed payload.
 */
type Fields = Record<string, unknown>;

/** A payload is accepted whole or rejected. */
export function parsePayload(bytes: Uint8Array): SetupPayload {
  const json = record(parseDocument(bytes));
  if (json.kind !== PAYLOAD_KIND) refuse();
  // Tested before the other fields, so a file with another layout is reported as a version problem
  // and not as a damaged payload.
  if (json.version !== PAYLOAD_VERSION) throw new BackupError('version');
  const sources = records(json.sources).map(parseSource);
  return {
    kind: PAYLOAD_KIND,
    version: PAYLOAD_VERSION,
    createdAt: number(json.createdAt),
    sources,
    skippedFileSources: optional(json.skippedFileSources, number) ?? 0,
    favorites: records(json.favorites).map((row) => ({
      ref: parseRef(row.ref),
      createdAt: number(row.createdAt),
    })),
    history: records(json.history).map((row) => ({
      ref: parseRef(row.ref),
      variant: parseVariant(row.variant, sources.length),
      watchedAt: number(row.watchedAt),
    })),
    progress: records(json.progress).map((row) => ({
      ref: parseRef(row.ref),
      positionMs: number(row.positionMs),
      durationMs: optional(row.durationMs, number),
      updatedAt: number(row.updatedAt),
    })),
    watchlist: records(json.watchlist).map(parseRef),
    seen: records(json.seen).map(parseRef),
    overrides: records(json.overrides).flatMap((row) => {
      // Without a usable variant the override is dropped, while the history row above keeps its
      // ref and time with a null variant.
      const variant = parseVariant(row.variant, sources.length);
      return variant ? { channel: parseRef(row.channel), variant } : [];
    }),
    // Earlier versions leave out these four.
    interests: (optional(json.interests, records) ?? []).flatMap(parseInterest),
    watchMonths: readEntries(json.watchMonths, parseWatchMonth),
    rewards: rewardsFrom(json.rewards),
    alerts: alertSettingsFrom(json.alerts),
    preferences: isRecord(json.preferences) ? json.preferences : null,
    adultPin: parsePin(json.adultPin),
    picks: parsePicks(json.picks),
  };
}

function parseDocument(bytes: Uint8Array): unknown {
  try {
    return JSON.parse(fromUtf8(bytes));
  } catch (error) {
    throw new BackupError('payload', error);
  }
}

function parseSource(source: Fields): BackupSource {
  // A missing enabled flag counts as enabled; just an explicit false turns the source off.
  return {
    name: text(source.name),
    type: choice(source.type, SOURCE_TYPES),
    displayLocation: text(source.displayLocation),
    epgDisplayUrl: optional(source.epgDisplayUrl, text),
    enabled: source.enabled !== false,
    createdAt: number(source.createdAt),
    secret: parseSecret(record(source.secret)),
  };
}

function parseSecret({ origin, streamCredentials, epgUrl }: Fields): SourceSecret {
  return {
    origin: parseOrigin(record(origin)),
    streamCredentials: isRecord(streamCredentials) ? parseCredentials(streamCredentials) : null,
    epgUrl: optional(epgUrl, text),
  };
}

function parseOrigin(origin: Fields): SourceOrigin {
  const kind = choice(origin.kind, SOURCE_TYPES);
  if (kind === 'm3u-url') return { kind, url: text(origin.url) };
  if (kind === 'm3u-file') return { kind, fileName: text(origin.fileName) };
  // Reached by 'xtream' alone, since the other two kinds have returned. A kind added to
  // SOURCE_TYPES needs its own branch above, or it would be read as this one.
  return { kind, baseUrl: text(origin.baseUrl), ...parseCredentials(origin) };
}

function parseCredentials({ username, password }: Fields) {
  return { username: text(username), password: text(password) };
}

function parseRef(value: unknown): ItemRef {
  const ref = record(value);
  const type = choice(ref.type, ENTRY_KINDS);
  // A ref comes in two forms, by key or by id. Without a string key the id is required.
  if (typeof ref.key !== 'string') return { type, id: text(ref.id) };
  if (type !== 'series-episode') return { type, key: ref.key };
  // The key alone doesn't single out an episode, so season and episode numbers are mandatory here.
  return { type, key: ref.key, season: number(ref.season), episode: number(ref.episode) };
}

/**
 * An absent variant and one outside the source list both give null, but a malformed one rejects
 * the file. With 2 sources, positions 0 and 1 are kept and 2 gives null; with none, the upper
 * bound is -1 and nothing passes.
 */
function parseVariant(value: unknown, sourceCount: number): VariantRef | null {
  const fields = optional(value, record);
  if (!fields) return null;
  const variant = { source: number(fields.source), entryKey: text(fields.entryKey) };
  return variant.source >= 0 && variant.source <= sourceCount - 1 ? variant : null;
}

/** A newer version of the app may know envies of a kind that this one can't store. */
function parseInterest({ id, kind, label, terms, notify, adult, createdAt }: Fields): Interest[] {
  const knownKind = oneOf(kind, INTEREST_KINDS);
  // Returns before the other fields are read, so an unknown kind can't reject the file through
  // them. The empty array vanishes in the caller's flatMap.
  if (!knownKind) return [];
  return [
    {
      id: text(id),
      kind: knownKind,
      label: text(label),
      terms: textsOf(terms),
      notify: notify === true,
      adult: adult !== false,
      createdAt: number(createdAt),
    },
  ];
}

/** The larger total stays, so an impossible one would stay for good. */
function parseWatchMonth({ month, dimension, key, label, watchedMs, plays }: Fields): WatchMonthRow | null {
  // Bad rows give null instead of calling refuse: these totals aren't worth losing the whole file
  // for.
  if (typeof month !== 'string' || !MONTH.test(month)) return null;
  if (typeof dimension !== 'string' || typeof key !== 'string') return null;
  if (!fitsInMonth(watchedMs) || !fitsInMonth(plays)) return null;
  return { month, dimension, key, label: typeof label === 'string' ? label : null, watchedMs, plays };
}

/**
 * One bound serves both counts: a month can't hold more watched time than 31 days of milliseconds,
 * and for plays the same figure is merely a generous ceiling. Zero is accepted.
 */
function fitsInMonth(count: unknown): count is number {
  return isFiniteNumber(count) && count >= 0 && count <= LONGEST_MONTH_MS;
}

/** A record without a hash would replace the device's PIN and leave it with none. */
function parsePin(value: unknown): string | null {
  // A value that is neither absent nor a string still rejects the file; a string that holds no PIN
  // becomes null.
  const pinRecord = optional(value, text);
  return holdsPin(pinRecord) ? pinRecord : null;
}

function parsePicks(value: unknown): BackupPicks | null {
  // The identity fields sit beside rooms in the same object, so the whole value is passed on.
  // Picks without a readable identity are dropped.
  const identity = readIdentity(value);
  return identity && isRecord(value) ? { ...identity, rooms: readRooms(value.rooms) } : null;
}

function record(value: unknown): Fields {
  return isRecord(value) ? value : refuse();
}

function records(value: unknown): Fields[] {
  // One element that isn't an object rejects the file, as does a missing list; wrap the call in
  // optional where absence is allowed.
  return Array.isArray(value) ? value.map(record) : refuse();
}

function text(value: unknown): string {
  return typeof value === 'string' ? value : refuse();
}

function number(value: unknown): number {
  // JSON.parse turns 1e999 into Infinity, which is refused here. Negative numbers pass, so callers
  // check their own ranges.
  return isFiniteNumber(value) ? value : refuse();
}

function choice<T>(value: unknown, choices: readonly T[]): T {
  return oneOf(value, choices) ?? refuse();
}

function optional<T>(value: unknown, read: (value: unknown) => T): T | null {
  // Forgives absence, not bad content: undefined and null give null, while any other value goes to
  // the reader, which may still refuse it.
  return value === undefined || value === null ? null : read(value);
}

/**
 * The never return type lets this stand as a fallback in expressions of any type.
 */
function refuse(): never {
  throw new BackupError('payload');
}
