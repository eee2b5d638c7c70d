import type { ChannelCategory, LibraryService, LiveLanguage } from '@/core/library';

export type LiveHeaderData = {
  chips: ChannelCategory[];
  /** The channels of every category, in `languages`. */
  count: number;
  sources: number;
  offered: LiveLanguage[];
  /** The languages that the chips' counts were computed for. */
  languages: readonly string[];
};

export async function readHeader(
  library: LibraryService,
  languages: readonly string[],
): Promise<LiveHeaderData> {
  const [chips, sources, offered] = await Promise.all([
    library.categories(languages),
    library.sources(),
    library.liveLanguages(),
  ]);
  // The first chip holds the total, which avoids counting the channels a second time.
  return { chips, count: chips[0]?.count ?? 0, sources: sources.length, offered, languages };
}

export function adultChipOf(chips: readonly ChannelCategory[]): ChannelCategory | undefined {
  return chips.find(({ id }) => id === 'adultes');
}

/** The chips that have a rail of their own. */
export function ordinaryChips(chips: readonly ChannelCategory[]): ChannelCategory[] {
  return chips.filter(({ id }) => id !== 'all' && id !== 'adultes');
}

/**
 * The lock decides, not the chip: until they are read again, the chips still say "locked" after a right PIN,
 * and "open" after the unlock has run out.
 */
export function isAdultClosed(chips: readonly ChannelCategory[] | undefined, isUnlocked: boolean): boolean {
  return !isUnlocked || (chips !== undefined && !adultChipOf(chips));
}
