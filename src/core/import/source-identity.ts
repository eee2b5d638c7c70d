/*
 * Turns what a user typed into the origin that is stored, and an origin into the name, type and
 * place that are shown. An edit goes through `originOf`, which fills its gaps from the stored
 * origin and leaves the rest to `toOrigin`, so new and edited sources are cleaned up alike.
 */
import { displayHost, IvroError, redactUrl } from '@/core/base';
import type { SourceOrigin } from '@/core/device';
import { linkCredentialsOf, normalizeXtreamBase, type StreamCredentials } from '@/core/sources';
import type { SourceIdentity, SourceType } from '@/core/store';
import { missingSecret } from './import-errors';
import type { OriginInput, SourceDraft, SourceEdit } from './source-draft';

const PLAYLIST_EXTENSION = /\.(m3u8?|txt)$/i;
const UNNAMED_PLAYLIST = 'Liste M3U';

export function toOrigin(input: OriginInput): SourceOrigin {
  switch (input.type) {
    case 'm3u-url':
      return { kind: 'm3u-url', url: input.url.trim() };
    case 'm3u-file':
      return { kind: 'm3u-file', fileName: input.fileName };
    case 'xtream':
      // The password alone is taken as typed, since spaces may belong to it.
      return {
        kind: 'xtream',
        baseUrl: normalizeXtreamBase(input.server),
        username: input.username.trim(),
        password: input.password,
      };
  }
}

/**
 * The origin of a source after an edit. On a phone that was given another one's files, none is stored: then the
 * edit has to name the whole account.
 */
export function originOf(stored: SourceOrigin | null, { origin: input }: SourceEdit): SourceOrigin {
  if (input.type === 'unchanged') {
    if (!stored) throw missingSecret();
    return stored;
  }
  if (input.type !== 'xtream' || input.password !== '') return toOrigin(input);
  // Also reached where nothing is stored, or where a playlist is turned into a panel without a
  // password.
  if (stored?.kind !== 'xtream') throw new IvroError('invalid-credentials', 'Missing password');
  return toOrigin({ ...input, password: stored.password });
}

/**
 * Compares the exact text, so a new password alone makes another origin.
 */
export function sameOrigin(a: SourceOrigin, b: SourceOrigin): boolean {
  switch (a.kind) {
    case 'm3u-url':
      return b.kind === 'm3u-url' && a.url === b.url;
    case 'm3u-file':
      return b.kind === 'm3u-file' && a.fileName === b.fileName;
    case 'xtream':
      return (
        b.kind === 'xtream' &&
        a.baseUrl === b.baseUrl &&
        a.username === b.username &&
        a.password === b.password
      );
  }
}

/**
 * A playlist link may carry an account too; a file names none.
 */
export function accountNamedBy(origin: SourceOrigin): StreamCredentials | null {
  if (origin.kind === 'm3u-file') return null;
  return origin.kind === 'xtream' ? origin : linkCredentialsOf(origin.url);
}

function originType(origin: SourceOrigin): SourceType {
  return origin.kind;
}

export function identityOf(name: string, origin: SourceOrigin): SourceIdentity {
  return { name, type: originType(origin), displayLocation: displayLocationOf(origin) };
}

export function defaultName(draft: SourceDraft): string {
  const typed = draft.name?.trim();
  if (typed) return typed;
  switch (draft.type) {
    case 'm3u-url':
      return displayHost(draft.url.trim()) || UNNAMED_PLAYLIST;
    case 'm3u-file':
      // "Sport.M3U8" becomes "Sport", while ".m3u" leaves nothing and gets the general name.
      return draft.fileName.replace(PLAYLIST_EXTENSION, '') || UNNAMED_PLAYLIST;
    case 'xtream':
      return displayHost(normalizeXtreamBase(draft.server)) || 'Xtream';
  }
}

export function displayLocationOf(origin: SourceOrigin): string {
  switch (origin.kind) {
    case 'm3u-url':
      // Without a host, the link is shown redacted, as it may hold a password.
      return displayHost(origin.url) || redactUrl(origin.url);
    case 'm3u-file':
      return origin.fileName;
    case 'xtream':
      return displayHost(origin.baseUrl);
  }
}
