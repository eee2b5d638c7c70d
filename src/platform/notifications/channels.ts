import { AndroidImportance, setNotificationChannelAsync } from 'expo-notifications';

export const KICKOFF_CHANNEL_ID = 'kickoff';
export const DOWNLOADS_CHANNEL_ID = 'downloads';

const CHANNEL_NAMES = { [KICKOFF_CHANNEL_ID]: 'Coups d’envoi', [DOWNLOADS_CHANNEL_ID]: 'Téléchargements' };

type ChannelId = keyof typeof CHANNEL_NAMES;

const creations = new Map<ChannelId, Promise<unknown>>();

/** Never rejects: the system falls back on a channel of its own, and the next use tries again. */
export async function ensureChannel(id: ChannelId): Promise<void> {
  if (!creations.has(id)) {
    const channel = { name: CHANNEL_NAMES[id], importance: AndroidImportance.DEFAULT };
    creations.set(
      id,
      setNotificationChannelAsync(id, channel).catch(() => creations.delete(id)),
    );
  }
  await creations.get(id);
}
