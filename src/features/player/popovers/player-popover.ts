/** The panels of the full player, of which one at most is open. */
export type PlayerPopover = 'more' | 'audio' | 'subtitles' | 'source' | 'sleep' | 'health';
