import { relinkGuide } from './guide';
import type { ImportContext } from './import-deps';
import { rebuild } from './rebuild-rows';

/** Raise it when the same versions give a channel another row, such as another country. */
const CHANNEL_ROWS_REVISION = 3;
const REVISION_KEY = 'channel-rows-rev';

/** A refresh only renews the channels whose versions changed. Returns whether there were channels to renew. */
export async function renewChannels(context: ImportContext): Promise<boolean> {
  const { kv, library } = context.store;
  if ((await kv.get(REVISION_KEY)) === CHANNEL_ROWS_REVISION) return false;
  const channels = await library.allChannelsForEpg();
  await rebuild(
    context,
    channels.map(({ canonicalKey }) => canonicalKey),
  );
  if (channels.length > 0) await relinkGuide(context);
  await kv.set(REVISION_KEY, CHANNEL_ROWS_REVISION);
  return channels.length > 0;
}
