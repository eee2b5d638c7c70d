/** What zapping reads of a channel. */
export type ZapChannel = { id: string; adult: boolean };

export type ZapDirection = 1 | -1;

export type ZapStep = {
  index: number;
  /** Avoided channels stepped over on the way. */
  skipped: number;
  /** Every other channel is avoided, and the step lands on the adjacent one anyway. */
  avoided: boolean;
};

type ZapListInput<Channel> = {
  shown: readonly Channel[];
  onAir: readonly Channel[];
  current: Channel | null;
};

type ZapStepInput = {
  ids: readonly string[];
  from: number;
  delta: ZapDirection;
  avoid: (id: string) => boolean;
};

/**
 * The list the user was looking at when it is usable, else what is on air; empty when there is nowhere to zap
 * to.
 */
export function resolveZapList<Channel extends ZapChannel>({
  shown,
  onAir,
  current,
}: ZapListInput<Channel>): Channel[] {
  const lacksCurrent = (list: Channel[]) => current !== null && !list.some(({ id }) => id === current.id);
  const allowsAdult = current?.adult ?? false;

  const fromShown = zappable(shown, allowsAdult);
  if (fromShown.length >= 2 && !lacksCurrent(fromShown)) return fromShown;

  const fromOnAir = zappable(onAir, allowsAdult);
  if (current && lacksCurrent(fromOnAir)) fromOnAir.unshift(current);
  return fromOnAir.length >= 2 ? fromOnAir : [];
}

/** The nearest channel that is not avoided; the list wraps at both ends. */
export function stepZap({ ids, from, delta, avoid }: ZapStepInput): ZapStep | null {
  const count = ids.length;
  if (count < 2) return null;
  const indexAfter = (steps: number) => (((from + delta * steps) % count) + count) % count;

  for (let steps = 1; steps < count; steps++) {
    const index = indexAfter(steps);
    const id = ids[index];
    if (id !== undefined && !avoid(id)) return { index, skipped: steps - 1, avoided: false };
  }
  return { index: indexAfter(1), skipped: 0, avoided: true };
}

function zappable<Channel extends ZapChannel>(channels: readonly Channel[], allowsAdult: boolean): Channel[] {
  const seen = new Set<string>();
  return channels.filter(({ id, adult }) => {
    if (seen.has(id)) return false;
    seen.add(id);
    return allowsAdult || !adult;
  });
}
