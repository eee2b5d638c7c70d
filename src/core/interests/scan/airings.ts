/*
 * Loads the guide rows that a scan works on and reduces them to one airing for each channel and
 * start. Two queries, on air and starting soon, are merged in that order, then each row gets a
 * language, and foreign ones are dropped. Languages detected on the way are written back in one
 * call at the end, so that later loads can read them from the row.
 */
import { forEachSliced, type TimeSlicer } from '@/core/base';
import { curatedFilter, isForeignLanguage, programmeLanguage } from '@/core/catalogue';
import { EVENT_START_TOLERANCE_MS } from '@/core/clubs';
import type { Channel, Listing, ProgramLanguageNote, ScheduledProgram, Store } from '@/core/store';

/**
 * Applies to each of the two queries, so a load can visit up to 80,000 rows.
 */
const MAX_GUIDE_ROWS = 40_000;

/** One programme on one channel. */
export type Airing = Listing & { description: string | null; channel: Channel };

export type AiringWindow = { now: number; horizonMs: number; includeAdult: boolean };

/** What is on air, then what starts within the horizon, without the programmes in a foreign language. */
export async function loadAirings(
  { kv, library }: Store,
  { now, horizonMs, includeAdult }: AiringWindow,
  slicer: TimeSlicer,
): Promise<Airing[]> {
  const preferences = await kv.preferences();
  const filter = curatedFilter(preferences, null, includeAdult);
  // The second query reaches back by the tolerance and so can return programmes already on air.
  // With a horizon of 0 it isn't run.
  const [onAir, starting] = await Promise.all([
    library.programsOnAir(filter, now, MAX_GUIDE_ROWS),
    horizonMs > 0
      ? library.programsStarting(filter, now - EVENT_START_TOLERANCE_MS, now + horizonMs, 0, MAX_GUIDE_ROWS)
      : [],
  ]);

  const airings: Airing[] = [];
  // Written by guide channel, as programmes are stored: by popularity, each page would be written many times.
  const detected = new Map<string, ProgramLanguageNote[]>();
  const seenKeys = new Set<string>();
  const visit = ({ channel, program, textLanguage }: ScheduledProgram) => {
    const { epgChannelId, title, start, end, category, description } = program;
    const key = `${channel.id}|${start}`;
    // The first row wins, which for an overlap is the one on air.
    if (seenKeys.has(key)) return;
    seenKeys.add(key);
    const language = textLanguage ?? programmeLanguage(program);
    // Noted before the language filter, so a foreign programme is remembered too and needn't be
    // detected again.
    if (textLanguage === null) {
      const note = { epgChannelId, start, language };
      const ofChannel = detected.get(epgChannelId);
      if (ofChannel) ofChannel.push(note);
      else detected.set(epgChannelId, [note]);
    }
    if (isForeignLanguage(language, preferences.preferredLanguages)) return;
    airings.push({ channelId: channel.id, epgChannelId, title, start, end, category, description, channel });
  };
  await forEachSliced(onAir.concat(starting), slicer, visit);
  if (detected.size > 0) await library.rememberProgramLanguages([...detected.values()].flat());
  return airings;
}
