import { type CategoryId, forEachSliced, type Preferences } from '@/core/base';
import { curatedFilter, programmeIsForeign, withoutForeignProgrammes } from '@/core/catalogue';
import type { Channel, ChannelFilter, ScheduledProgram } from '@/core/store';
import type { DecoratedChannel } from './decorated-channel';
import { isPreferredLanguage } from './language-preference';
import type { LibraryContext } from './library-deps';

export type View = {
  category?: CategoryId | null;
  /** Picked on the live screen, on top of the preferences. */
  languages?: readonly string[];
  /** Curated lists keep to the preferred languages even while other languages are shown. */
  curated?: boolean;
};

function filterFor(
  preferences: Preferences,
  category: CategoryId | null = null,
  includeAdult = !preferences.hideAdult,
): ChannelFilter {
  const languages = preferences.hideOtherLanguages ? preferences.preferredLanguages : null;
  return { languages, includeAdult, category };
}

export async function adultVisible({ store, adultUnlocked }: LibraryContext): Promise<boolean> {
  return adultUnlocked ? adultUnlocked() : !(await store.kv.preferences()).hideAdult;
}

export async function viewFilter(context: LibraryContext, view: View = {}): Promise<ChannelFilter> {
  const { category = null, languages = [], curated = false } = view;
  const [preferences, includeAdult] = await Promise.all([
    context.store.kv.preferences(),
    adultVisible(context),
  ]);
  const filter = (curated ? curatedFilter : filterFor)(preferences, category, includeAdult);
  return languages.length > 0 ? { ...filter, pickLanguages: languages } : filter;
}

/** Adult channels are listed under "adultes" and nowhere else; null while that category is locked. */
export async function categoryFilter(context: LibraryContext, view: View): Promise<ChannelFilter | null> {
  const filter = await viewFilter(context, view);
  if (view.category !== 'adultes') return { ...filter, includeAdult: false };
  return filter.includeAdult ? { ...filter, category: null, adultOnly: true } : null;
}

export async function withoutForeign(
  { store }: LibraryContext,
  channels: readonly DecoratedChannel[],
): Promise<DecoratedChannel[]> {
  const { preferredLanguages } = await store.kv.preferences();
  return channels
    .filter(({ language }) => isPreferredLanguage(language, preferredLanguages))
    .map((channel) => withoutForeignProgrammes(channel, preferredLanguages));
}

/** Without the programmes in a foreign language. Telling the language of hundreds takes a while. */
export async function understoodPrograms(
  { store, slicer }: LibraryContext,
  rows: readonly ScheduledProgram[],
): Promise<ScheduledProgram[]> {
  const { preferredLanguages } = await store.kv.preferences();
  const understood: ScheduledProgram[] = [];
  await forEachSliced(rows, slicer, (row) => {
    if (!programmeIsForeign(row.program, preferredLanguages)) understood.push(row);
  });
  return understood;
}

/** For channels read by id, to which no filter applies. */
export async function withoutLockedAdult<T extends Pick<Channel, 'adult'>>(
  context: LibraryContext,
  channels: readonly T[],
): Promise<T[]> {
  const isVisible = await adultVisible(context);
  return channels.filter(({ adult }) => isVisible || !adult);
}
