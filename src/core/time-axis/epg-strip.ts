/*
 * Finds the programme on air at a moment and its closest neighbours in one pass, so the list may
 * come in any order; programState decides which side each falls on.
 */
import type { Program } from '@/core/store';
import { programState } from './guide-grid';

export type EpgStrip = { before: Program | null; now: Program | null; next: Program | null };

export function epgStrip(programs: readonly Program[], at: number): EpgStrip {
  const strip: EpgStrip = { before: null, now: null, next: null };
  for (const program of programs) {
    const state = programState(program, at);
    // If several are on air at once, the last in the list wins. Before keeps the latest end and
    // next the earliest start; on a tie, the first one met stays.
    if (state === 'now') strip.now = program;
    else if (state === 'past' && (!strip.before || program.end > strip.before.end)) strip.before = program;
    else if (state === 'next' && (!strip.next || program.start < strip.next.start)) strip.next = program;
  }
  return strip;
}

export function nowNext(programs: readonly Program[], at: number): Omit<EpgStrip, 'before'> {
  const { now, next } = epgStrip(programs, at);
  return { now, next };
}
