export const GUIDED_CHANNELS = 'derived_guided_channels';

/** The channels that have a guide, by guide channel, with all that the usual filters and ranking look at. */
export const CREATE_GUIDED_CHANNELS = `
  CREATE INDEX ${GUIDED_CHANNELS} ON channels (epg_channel_id, language, adult, popularity, id)
  WHERE epg_channel_id IS NOT NULL;`;
