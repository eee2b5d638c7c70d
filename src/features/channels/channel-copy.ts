import { dottedLine, failureCopy, MINUTE_MS, NO_BREAK_SPACE } from '@/core/base';
import { categoryLabel, frenchMainCategory, mainCategory } from '@/core/catalogue';
import type { DecoratedChannel, ProgramPick } from '@/core/library';
import type { Program } from '@/core/store';

export const REPLAY_GONE = `${failureCopy('replay-unavailable').title}.`;

const REPLAY_MARK = /résumé|replay|rediffusion|magazine|best of|highlight|\bredif|\bresume\b/i;
const SPORT_CATEGORY =
  /\b(sports?|football|rugby|tennis|basket|nba|f1|formule|cyclisme|moto|handball|boxe|mma|golf)\b/i;
const LIVE_TITLE = /\b(direct|live|en public)\b/i;

/** Whether the programme is an event broadcast as it happens. */
export function isLiveEvent(programme: Pick<Program, 'title' | 'category'> | null): boolean {
  if (!programme) return false;
  const category = programme.category ?? '';
  if (REPLAY_MARK.test(`${programme.title} ${category}`)) return false;
  // "Documentaire, Football" isn't live.
  return SPORT_CATEGORY.test(mainCategory(category)) || LIVE_TITLE.test(programme.title);
}

/** For a title over several lines: none of them begins with a sign, such as the dash between two teams. */
export function holdSigns(title: string): string {
  return title.replace(/ (?=[-–—/:;?!»](?: |$))/g, NO_BREAK_SPACE);
}

export function variantsNote(count: number, compact: boolean): string | null {
  if (count < 2) return null;
  return compact ? `${count} versions` : `${count} versions regroupées`;
}

/** The line under a channel's name in a list. */
export function onAirLine({ now, category }: DecoratedChannel): string {
  return now ? `${now.title} · en direct` : categoryLabel(category);
}

export function tonightMeta({ channel, program }: ProgramPick): string {
  const minutes = Math.round((program.end - program.start) / MINUTE_MS);
  return dottedLine(channel.name, frenchMainCategory(program.category), `${minutes} min`);
}
