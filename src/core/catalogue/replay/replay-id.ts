const REPLAY_ID_PREFIX = 'replay:';

/** A replay plays and resumes like a film; only its id tells the two apart. */
export function replayItemId(channelId: string, start: number): string {
  return `${REPLAY_ID_PREFIX}${channelId}:${start}`;
}

function isReplayId(id: string): boolean {
  return id.startsWith(REPLAY_ID_PREFIX);
}

export function isReplayItem(item: { id: string } | null | undefined): boolean {
  return item ? isReplayId(item.id) : false;
}
