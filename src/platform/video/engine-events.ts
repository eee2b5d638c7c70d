/*
 * Turns a player's readings in seconds and its failure messages into the engine's events, with
 * whole milliseconds and redacted text.
 */
import { redactText } from '@/core/base';
import type { EngineEvent } from '@/core/playback';

export function timeEvent(positionSec: number, durationSec: number): EngineEvent {
  const durationMs = knownDurationMs(durationSec);
  return {
    type: 'time',
    positionMs: Math.round(positionSec * 1000),
    durationMs: durationMs === null ? null : Math.round(durationMs),
  };
}

/** Players quote the stream's address, credentials included. */
export function errorEvent(message: string | undefined, code = 'unknown'): EngineEvent {
  return {
    type: 'error',
    error: { code, detail: message ? redactText(message) : 'player error' },
  };
}

/**
 * A media element gives NaN before its metadata and Infinity for an endless stream. Both become
 * null, as does 0, while 12.5 gives 12500.
 */
export function knownDurationMs(durationSec: number): number | null {
  return Number.isFinite(durationSec) && durationSec > 0 ? durationSec * 1000 : null;
}
