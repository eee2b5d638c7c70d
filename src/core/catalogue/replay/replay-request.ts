import type { PlayRequest, PlayVariant } from '@/core/base';
import { xtreamTimeshiftLocators } from '@/core/sources';
import type { Channel, Program } from '@/core/store';
import { isReplayable } from './replay-archive';
import { replayKicker } from './replay-days';
import { replayItemId } from './replay-id';

/** Minutes east of UTC at an instant, by the clock of a source. */
export type UtcOffset = (instant: number, sourceId: string) => number;

type ArchivedVariant = PlayVariant & { archiveDays?: number };

export type ReplayInput = {
  channel: Pick<Channel, 'id' | 'logoUrl' | 'adult'>;
  program: Pick<Program, 'title' | 'start' | 'end'>;
  /** The channel's live variants, best first. */
  variants: readonly ArchivedVariant[];
  now: number;
  resumeAtMs?: number | null;
  utcOffsetMinutes?: UtcOffset;
};

/** Null when no variant has the programme in its archive. */
export function replayPlayRequest(input: ReplayInput): PlayRequest | null {
  const { channel, program, now } = input;
  const variants = replayVariants(input.variants, program, now, input.utcOffsetMinutes);
  if (variants.length === 0) return null;
  return {
    item: {
      kind: 'movie',
      id: replayItemId(channel.id, program.start),
      title: program.title,
      subtitle: replayKicker(program.start, now),
      artworkUrl: channel.logoUrl,
      adult: channel.adult,
    },
    variants,
    startAtMs: input.resumeAtMs ?? 0,
  };
}

/** Panels differ in the address they serve their archive at, so each variant gives one for every form. */
function replayVariants(
  variants: readonly ArchivedVariant[],
  program: Pick<Program, 'start' | 'end'>,
  now: number,
  utcOffsetMinutes: UtcOffset = deviceClockOffset,
): PlayVariant[] {
  const { start, end } = program;
  return variants.flatMap(({ id, sourceId, locator: live, headers, label, archiveDays = 0 }) => {
    if (!isReplayable(program, archiveDays, now)) return [];
    const window = { start, end, utcOffsetMinutes: utcOffsetMinutes(start, sourceId) };
    const locators = xtreamTimeshiftLocators(live, window);
    return (locators ?? []).map((locator) => ({ id, sourceId, locator, headers, label, seekable: true }));
  });
}

export function deviceClockOffset(instant: number): number {
  return 0 - new Date(instant).getTimezoneOffset();
}
