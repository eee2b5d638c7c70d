/*
 * Drives title pages, playback and downloads through one phone that the tests here share. What a
 * test leaves in the app stays for the next, so their order counts: the first needs the fault set
 * before launch, and the download test starts from the episode that the one before it left
 * halfway. The helpers at the end find a title through the app's own services, inside the page,
 * then act on the controls on screen. Playback is judged by the video element's own clock.
 */
import type { Episode } from '@test/stand-ins/offer';
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import type { VodKind } from '@/core/store';
import { openSample, type SamplePhone } from './support';
import { appOf } from './support/app-context';
import { button, heading } from './support/locators';
import { recordTexts } from './support/onboarding';

const LONG_SERIES = 1;

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({
    size: { width: 360, height: 800 },
    prepare({ provider }) {
      // Set before the app first meets the provider; the first test relies on it and lifts it
      // itself.
      provider.misbehave('get_series_info', '404');
      const { content } = provider;
      // Bound and kept before the override below, which would otherwise call itself for the other
      // series.
      const usual = content.episodes.bind(content);
      content.episodes = (index) => (index === LONG_SERIES ? longSeries() : usual(index));
    },
  });
});
afterAll(() => phone.close());
// The phone gathers errors in one list that nothing here empties, so an error in one test also
// fails those after it.
afterEach(() => {
  phone.world.provider.behave();
  expect(phone.errors).toEqual([]);
});

describe('a series', () => {
  test('says that its provider gives no episodes, and asks again only on "Réessayer"', async () => {
    await openTitle('series', 'Les Dormants');
    const failure = heading(phone.page, 'Épisodes indisponibles');
    await failure.waitFor();

    // The provider answers again from here, yet the failure must still stand after an unrelated
    // tap: only that shows the page didn't ask again by itself.
    phone.world.provider.behave();
    await control('Favori').tap();
    await control('Retirer des favoris').waitFor();
    expect(await failure.count()).toBe(1);

    await control('Réessayer').tap();
    await control('Continuer S1 É1').waitFor();
    await failure.waitFor({ state: 'detached' });
  });

  test('offers to resume the episode that was left halfway', async () => {
    await openTitle('series', 'Les Dormants');
    // The anchors keep out longer labels, such as the "Lire Faux Départ, en cours" awaited below.
    await control(/^Lire Faux Départ$/).tap();
    await seekTo(720);
    await stopWatching();

    await control('Reprendre S1 É2').tap();
    // Starts well below 720, so that resuming a little before the point left still passes, while a
    // start from zero doesn't.
    await expect.poll(playedSeconds).toBeGreaterThan(700);
    await stopWatching();
    await control('Lire Faux Départ, en cours').waitFor();
  });

  test('queues its next three episodes, after the rules the first time only', async () => {
    const chooseNextThree = async () => {
      await control('Télécharger des épisodes pour les regarder sans internet').tap();
      await control('Les 3 prochains épisodes, À partir de S1 É2').tap();
    };
    // Cancelling doesn't count as having read the rules: they come back on the second choice, and
    // only the third goes straight through.
    await chooseNextThree();
    await control('Annuler').tap();
    await heading(phone.page, 'Regarder sans internet').waitFor({ state: 'detached' });

    await chooseNextThree();
    // The next toast may replace this one at once.
    const shown = await recordTexts(phone.page, 'body');
    await control('Compris, télécharger').tap();
    await expect
      .poll(async () => (await shown()).join())
      .toContain('3 épisodes ajoutés à vos téléchargements.');
    await chooseNextThree();
    await control(/^Faux Départ, saison 1 est téléchargé/).tap();
    await phone.page.getByText('6 prêts hors connexion').waitFor();
    const app = await appOf(phone.page);
    const queued = await app.evaluate(({ services }) =>
      services.downloads.getView().items.map(({ row }) => row.episode),
    );
    // Two batches went through: 2, 3, 4, then 5, 6, 7, as the second skips what is already queued.
    expect(queued).toEqual([2, 3, 4, 5, 6, 7]);

    await control('Tout supprimer').tap();
    await phone.page.getByRole('alertdialog').getByRole('button', { name: 'Tout supprimer' }).tap();
    await heading(phone.page, 'Rien à regarder hors connexion').waitFor();
  });

  test('with 25 seasons lets each be reached, and draws a long one as it scrolls', async () => {
    const { page, world } = phone;
    await openTitle('series', world.provider.content.series(LONG_SERIES).title);
    await page.getByText('25 saisons · 424 épisodes').waitFor();
    await page.getByRole('radio', { name: 'Saison 25' }).tap();
    await control('Lire Chapitre 25.1').waitFor();
    // The season has 400 episodes, so a count under 30 shows that only a part is drawn.
    expect(await control(/^Lire Chapitre/).count()).toBeLessThan(30);

    await control('Marquer la saison comme vue').tap();
    await control('Lire Chapitre 25.1, vu').waitFor();
    // The wheel acts on what lies under the pointer, here the middle of the 360 × 800 viewport.
    await page.mouse.move(180, 400);
    await expect
      .poll(() => page.mouse.wheel(0, 20_000).then(() => control('Lire Chapitre 25.400, vu').count()))
      .toBe(1);
  });
});

test('a downloaded film plays from the downloads without a connection', async () => {
  const { page, world } = phone;
  await openTitle('movie', 'Angle aveugle');
  await control('Télécharger Angle aveugle').tap();
  await control(/^Angle aveugle est téléchargé/).tap();
  await heading(page, 'Téléchargements').waitFor();

  // With media requests failing and the network cut, only the downloaded copy can play.
  world.provider.misbehave('media', '500');
  await page.context().setOffline(true);
  await control(/^Angle aveugle, .*Prêt hors connexion/).tap();
  await expect.poll(playedSeconds).toBeGreaterThan(1);
  await stopWatching();
  await page.context().setOffline(false);

  await phone.goto('/movies?q=aveugle');
  await control(/^Angle aveugle, .*, téléchargé$/).waitFor();
});

test('a favourite channel is as tall after the grid of films as when its tab opens first', async () => {
  const { page } = phone;
  const app = await appOf(page);
  await app.evaluate(async ({ services: { library, vod } }) => {
    for (const { id } of await library.liveChannels({ limit: 4 })) await library.toggleFavorite(id);
    for (const { id } of await vod.list('movie', { limit: 4 })) await vod.toggleFavorite('movie', id);
  });
  const heights = async () => {
    await control(/, en ce moment /)
      .nth(1)
      .waitFor();
    await phone.settle();
    return control(/, en ce moment /).evaluateAll((cards) =>
      cards.slice(0, 2).map((card) => card.clientHeight),
    );
  };

  await phone.goto('/library?tab=channels');
  // Measured on a fresh load; the second measure comes after a tap on the tab, without a reload,
  // so that the films' grid has been drawn first.
  const own = await heights();
  await phone.goto('/library?tab=favorites');
  await control(/^Lire /)
    .nth(3)
    .waitFor();
  await phone.settle();
  await control('Chaînes favorites').tap();
  expect(await heights()).toEqual(own);
});

/** Twenty-four seasons of one episode, then one of 400. */
function longSeries(): Episode[] {
  return Array.from({ length: 424 }, (_, place) => {
    // Places 0 to 23 give 1.1 to 24.1; place 24 gives 25.1, and the last, 423, gives 25.400.
    const [season, episode] = place < 24 ? [place + 1, 1] : [25, place - 23];
    return {
      id: 900_000 + place,
      season,
      episode,
      title: `Chapitre ${season}.${episode}`,
      extension: 'mp4',
      seconds: 1800,
    };
  });
}

function control(name: string | RegExp) {
  return typeof name === 'string' ? button(phone.page, name) : phone.page.getByRole('button', { name });
}

async function openTitle(kind: VodKind, title: string): Promise<void> {
  const app = await appOf(phone.page);
  // The callback runs in the page and can't see this function's variables, hence the argument. A
  // search may also return other titles, so the exact one is picked afterwards.
  const found = await app.evaluate(
    ({ services }, wanted) => services.vod.list(wanted.kind, { query: wanted.title }),
    { kind, title },
  );
  const id = found.find((poster) => poster.title === title)?.id;
  await phone.goto(`/${kind === 'movie' ? 'movie' : 'serie'}/${id}`);
  await heading(phone.page, title).waitFor();
}

/**
 * Gives 0 while there is no video, so polls can start before the player exists.
 */
function playedSeconds(): Promise<number> {
  return phone.page.evaluate(() => document.querySelector('video')?.currentTime ?? 0);
}

async function seekTo(seconds: number): Promise<void> {
  await expect.poll(playedSeconds).toBeGreaterThan(0);
  await phone.page.locator('video').evaluate((video: HTMLVideoElement, to) => {
    video.currentTime = to;
  }, seconds);
  // The assignment alone would give 720; passing 721 proves that playback went on from there.
  await expect.poll(playedSeconds).toBeGreaterThan(seconds + 1);
}

async function stopWatching(): Promise<void> {
  await phone.page.keyboard.press('Escape');
  await control('Fermer la lecture').tap();
}
