/** A programme is identified by its guide channel and its start, whichever source gave it. */
export type Program = {
  epgChannelId: string;
  start: number;
  end: number;
  title: string;
  description: string | null;
  /** As the guide writes it. Several are joined by ", ", the main one first. */
  category: string | null;
};

export type NowNext = { now: Program | null; next: Program | null };

export type GuideChannel = {
  sourceId: string;
  id: string;
  displayNames: string[];
  iconUrl: string | null;
  /** The entry key of the panel stream this guide belongs to; null for an XMLTV channel. */
  streamKey: string | null;
};

/** A guide channel about to be inserted: the call that writes it supplies the source. */
export type NewGuideChannel = Omit<GuideChannel, 'sourceId'> & { sourceId?: string };

export type StreamGuide = { channel: NewGuideChannel; programs: readonly Program[] };
