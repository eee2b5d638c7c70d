import { MINUTE_MS } from '@/core/base';
import { appOf } from './app-context';
import { button } from './locators';
import type { SamplePhone } from './sample';

export const PIN = '7391';

/** What the sample's adult channels and films are called. */
export const ADULT_NAMES =
  /\bXXX\b|Velours|Minuit Rose|Boudoir|Nuits de velours|Chambre rose|Après minuit \d/;

const LYON = { name: 'Lyon', sub: 'Rhône', lat: 45.76, lng: 4.84 };

export type AdultIds = { channelId: string; movieId: string };

/**
 * Leaves the traces of some weeks of use: favourites, films under way, downloads, envies, a city, the sync,
 * the assistant. Adult titles are among all of them, and the lock is closed again at the end.
 */
export async function liveIn(phone: SamplePhone): Promise<AdultIds> {
  const { page } = phone;
  // Has to precede `goto`: an init script runs only in documents loaded after it was added. Each
  // load also starts a new, empty list.
  await page.addInitScript(recordOutgoingTexts);
  await phone.goto('/settings');
  await page.getByRole('switch', { name: 'Synchroniser mes appareils' }).click();
  await button(page, 'Activer').click();
  await page.getByText('Synchronisé à l’instant').waitFor();

  const app = await appOf(page);
  // This function runs in the page and can't see the module's constants, so they are passed as its
  // second argument.
  return app.evaluate(
    async ({ services, player, playChannel, refresh }, { pin, place, minuteMs }) => {
      const { adult, library, vod, downloads, interests, events, cloudAi, cloudSearch } = services;
      await adult.setPin(pin);
      // The adult titles are asked for only after this; if none come back, the error below stops
      // the run.
      await adult.unlock(pin);
      const [adultChannel] = await library.liveChannels({ category: 'adultes' });
      const [adultFilm] = await vod.list('movie', { adult: true });
      if (!adultChannel || !adultFilm) throw new Error('The sample offers no adult titles');

      for (const channel of [...(await library.liveChannels({ limit: 2 })), adultChannel]) {
        await library.toggleFavorite(channel.id);
        await playChannel(channel);
        // Checks once per frame, so that each channel has really played before the next one
        // replaces it.
        while (player.getState().status !== 'playing') await new Promise(requestAnimationFrame);
      }
      await player.stop();

      await downloads.setSettings({ wifiOnly: false });
      for (const { id } of [...(await vod.list('movie', { limit: 2 })), adultFilm]) {
        await vod.toggleFavorite('movie', id);
        await vod.toggleListed('watchlist', id);
        // 12 of 30 minutes, or 720,000 of 1,800,000 ms, leaves the film 40 % seen.
        await vod.saveProgress('movie', id, 12 * minuteMs, 30 * minuteMs);
        await downloads.enqueueMovie(id);
      }

      await interests.add({ kind: 'team', label: 'PSG', notify: true });
      await interests.add({ kind: 'keyword', label: 'Velours', notify: true, adult: true });
      await events.setSettings({ ...(await events.settings()), place });
      await cloudAi.setEnabled(true);
      await cloudSearch.sync();
      await cloudSearch.index();
      // Locks last, since the steps above handle adult titles, and then refreshes the app.
      adult.lock();
      refresh();
      return { channelId: adultChannel.id, movieId: adultFilm.id };
    },
    { pin: PIN, place: LYON, minuteMs: MINUTE_MS },
  );
}

/** All that has left the app since `liveIn`: notifications, shared texts and calls to the cloud service. */
export async function outgoingTexts({ page, world }: SamplePhone): Promise<string[]> {
  const calls = world.cloud.requests.map(({ path, query, text }) =>
    [path, ...query.values(), text].join(' '),
  );
  return [...calls, ...(await page.evaluate<string[]>('window.outgoingTexts'))];
}

/** Runs in the page. */
function recordOutgoingTexts(): void {
  const outgoingTexts: string[] = [];
  const record = async (data: unknown) => void outgoingTexts.push(JSON.stringify(data));
  Object.assign(navigator, { share: record });
  Object.assign(navigator.clipboard ?? {}, { writeText: record });
  // The proxy intercepts only `new Notification(…)`; static members such as `permission` still
  // reach the real class.
  Object.assign(window, {
    outgoingTexts,
    Notification: new Proxy(Notification, {
      construct(Real, [title, options]) {
        void record([title, options]);
        return new Real(title, options);
      },
    }),
  });
}
