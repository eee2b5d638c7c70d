/*
 * Holds the arithmetic behind the stage gestures, free of state and timers. A touch is first
 * classified from its start point and total travel; the other functions then turn the travel of
 * that drag into a channel step, a level between 0 and 1, or a seek position with its labels.
 * Distances are in pixels and y grows downwards, so a negative dy means up.
 */
import { clamp, NO_BREAK_SPACE } from '@/core/base';
import { clampSeek, formatMediaTime, type SeekWindow, type ZapDirection } from '@/core/playback';

export const LONG_PRESS_MS = 400;
export const HELD_RATE = 2;

// The system's own gestures start at the edges.
const EDGE_GUARD = 24;
const GESTURE_SLOP = 12;
const ZAP_BAND = { from: 0.3, to: 0.7 };
const ZAP_DISTANCE = 64;
const FLING_DISTANCE = 20;
const FLING_PX_PER_MS = 0.8;
const SCRUB_SPAN_MS = 180_000;

export type StageGestureKind = 'scrub' | 'zap' | 'brightness' | 'volume';
export type StageGestureAllowance = Record<StageGestureKind | 'hold', boolean>;

export type Point = { x: number; y: number };
export type Travel = { dx: number; dy: number };
export type Size = { width: number; height: number };

export function classifyGesture(
  { x, y }: Point,
  { dx, dy }: Travel,
  { width, height }: Size,
  allowed: StageGestureAllowance,
): StageGestureKind | null {
  if (Math.min(x, y, width - x, height - y) <= EDGE_GUARD) return null;
  // A null here is not final: travel is counted from the start, so a later move of the same touch
  // can still reach 12 px.
  if (Math.max(Math.abs(dx), Math.abs(dy)) < GESTURE_SLOP) return null;
  if (Math.abs(dx) > Math.abs(dy)) return allowed.scrub ? 'scrub' : null;

  const across = x / width;
  // On a width of 400 the band runs from 120 to 280, both included. Where zapping is not allowed,
  // the middle falls through to the two halves.
  if (allowed.zap && across >= ZAP_BAND.from && across <= ZAP_BAND.to) return 'zap';
  const level = across < 0.5 ? 'brightness' : 'volume';
  return allowed[level] ? level : null;
}

/** Upwards is the next channel. `vy` is in pixels per millisecond. */
export function zapDirection(dy: number, vy: number): ZapDirection | null {
  // The speed must have the same sign as the distance, so a finger that turns back before lifting
  // is no fling.
  const isFling = Math.abs(vy) >= FLING_PX_PER_MS && vy * dy > 0 && Math.abs(dy) >= FLING_DISTANCE;
  if (Math.abs(dy) < ZAP_DISTANCE && !isFling) return null;
  return dy < 0 ? 1 : -1;
}

export function levelAfterDrag(base: number, dy: number, height: number): number {
  // The full height spans the whole range: 200 px up on 800 takes 0.5 to 0.75. A height of 0 keeps
  // the base instead of dividing by it.
  return clamp(height > 0 ? base - dy / height : base, 0, 1);
}

export function levelLabel(name: string, level: number): string {
  return `${name} ${Math.round(clamp(level, 0, 1) * 100)}${NO_BREAK_SPACE}%`;
}

export function scrubTarget(seekWindow: SeekWindow, baseMs: number, dx: number, width: number): number {
  // The full width is worth three minutes, whatever the length of the film: 200 px of 400 adds
  // 90,000 ms.
  return clampSeek(seekWindow, width > 0 ? baseMs + (dx / width) * SCRUB_SPAN_MS : baseMs);
}

export function scrubBubble(targetMs: number, baseMs: number): { time: string; delta: string } {
  return {
    time: formatMediaTime(targetMs),
    delta: `${targetMs < baseMs ? '−' : '+'}${formatMediaTime(Math.abs(targetMs - baseMs))}`,
  };
}
