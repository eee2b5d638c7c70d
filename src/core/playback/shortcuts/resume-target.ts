/** `at` is the time of the last viewing. */
export type ResumeTarget =
  | { kind: 'live'; channelId: string; at: number }
  | { kind: 'movie'; id: string; at: number }
  | { kind: 'episode'; seriesId: string; season: number; episode: number; at: number };

/** The latest; of two equals, the first. */
export function pickResume(targets: readonly (ResumeTarget | null)[]): ResumeTarget | null {
  return targets.reduce(
    (latest, target) => (target && (!latest || target.at > latest.at) ? target : latest),
    null,
  );
}
