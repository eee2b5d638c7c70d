import { textsOf } from '@/core/base';
import { parsePeople } from '@/core/catalogue';
import type { XtreamFiche } from '@/core/sources';
import type { VodKind } from '@/core/store';
import { readFreshRecord, rememberTrailer } from './trailers';
import { type FicheDeps, xtreamFileOf } from './xtream-file';

/** The credits and the trailer that a panel gives for a film or a series. */
export type Fiche = { directors: string[]; cast: string[]; trailerId: string | null };

/** Asks the panel at most once a month. null when that call fails: the next read asks again. */
export async function readFiche(deps: FicheDeps, kind: VodKind, id: string): Promise<Fiche | null> {
  const fiche = (await cachedFiche(deps, kind, id)) ?? (await fetchFiche(deps, kind, id));
  // Also for a cached fiche, since rebuilding a work drops the names that were copied onto it.
  if (fiche) await copyPeople(deps, kind, id, fiche);
  return fiche;
}

/** Puts back the names that a rebuild has dropped from a work whose page was opened before. */
export async function restorePeople(deps: FicheDeps, kind: VodKind, id: string): Promise<void> {
  const fiche = await cachedFiche(deps, kind, id);
  if (fiche) await copyPeople(deps, kind, id, fiche);
}

async function cachedFiche(deps: FicheDeps, kind: VodKind, id: string): Promise<Fiche | null> {
  const record = await readFreshRecord(deps, ficheKey(kind, id));
  return (
    record && {
      directors: textsOf(record.directors),
      cast: textsOf(record.cast),
      trailerId: typeof record.trailerId === 'string' ? record.trailerId : null,
    }
  );
}

async function fetchFiche(deps: FicheDeps, kind: VodKind, id: string): Promise<Fiche | null> {
  const file = await xtreamFileOf(deps, kind, id);
  if (file === 'moved') return null;
  let answer: XtreamFiche | null;
  try {
    answer = file && (await file.provider.fiche(kind, file.providerId));
  } catch {
    return null;
  }
  const fiche = {
    directors: parsePeople(answer?.director),
    cast: parsePeople(answer?.cast),
    trailerId: answer?.trailerId ?? null,
  };
  await deps.store.kv.set(ficheKey(kind, id), { ...fiche, at: deps.now() });
  await rememberTrailer(deps, kind, id, fiche.trailerId);
  return fiche;
}

async function copyPeople(
  { store }: FicheDeps,
  kind: VodKind,
  id: string,
  { directors, cast }: Fiche,
): Promise<void> {
  if (directors.length === 0 && cast.length === 0) return;
  const item = await store.vod.get(kind, id);
  const work = item?.movie ?? item?.series;
  if (work && !work.directors && !work.cast) await store.vod.setPeople(kind, id, directors, cast);
}

function ficheKey(kind: VodKind, id: string): string {
  return `fiche:${kind}:${id}`;
}
