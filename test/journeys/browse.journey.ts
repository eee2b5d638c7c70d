/*
 * Walks through the catalogue of one sample phone: filters, film and person pages, search, the
 * library and the adult films. The provider's content is altered before the phone opens, so that
 * there is one film with a difficult title and cast, and one more without a language. The tests
 * share the phone and what it has stored, and each starts with its own navigation. The helpers at
 * the top read the phone when they are called, so they suit whichever page is open then.
 */
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { MINUTE_MS, withDe } from '@/core/base';
import { openSample, PHONE_VIEWPORT, type SamplePhone, TURNED } from './support';
import { button, field, group, heading, openTab } from './support/locators';
import { stopPlaying } from './support/player';

/** The guide also airs the sample's films, but never this one. */
const OWN_FILM = { title: 'L’Oeil du Zéphyr', cast: ['AC-DC', '100 % Zoé'] };
/** Nothing tells its language, and its file can't be read. */
const UNTAGGED = { name: 'Silence radio', title: 'Silence radio', group: 'Divers', audio: '', isDead: true };
const PAGE_SIZE = 40;

let phone: SamplePhone;

beforeAll(async () => {
  phone = await openSample({
    prepare: ({ provider: { content } }) => {
      // Bound and kept before the replacement below, which calls it for the film it starts from.
      const filmAt = content.film.bind(content);
      // Takes the index just past the last film and makes room for it at once: of 500 films, the
      // new one gets index 500 and the count becomes 501.
      const untaggedIndex = content.counts.films++;
      content.film = (index) => {
        if (index === untaggedIndex) return { ...filmAt(index), ...UNTAGGED };
        // The tests play whichever film comes first in the grid, so none but the untagged one may
        // be dead.
        const film = { ...filmAt(index), isDead: false };
        if (!film.name.includes('Angle aveugle')) return film;
        // Replacing inside the name keeps whatever the provider wrote around the title.
        return { ...film, ...OWN_FILM, name: film.name.replace('Angle aveugle', OWN_FILM.title) };
      };
    },
  });
});
afterAll(() => phone?.close());
afterEach(() => expect(phone.errors.splice(0)).toEqual([]));

const named = (name: RegExp) => phone.page.getByRole('button', { name });
const films = () => phone.page.getByTestId('catalogue-movie');
const searchField = () => phone.page.getByPlaceholder('Chaîne, film, série, programme…');
const filmsScroll = () => films().evaluate(({ scrollTop }) => scrollTop);

/** The titles whose play disc is well within the screen, in reading order. */
function filmsInSight(): Promise<string[]> {
  // The grid's order in the document need not be the order on the screen, so the discs are sorted
  // by their top, then by their left within a row. The margins of 250 and 150 pixels leave out
  // rows that are cut or covered at the edges.
  return films().evaluate((list) =>
    [...list.querySelectorAll('[aria-label^="Lire "]')]
      .map((disc) => ({
        box: disc.getBoundingClientRect(),
        title: disc.ariaLabel?.slice('Lire '.length) ?? '',
      }))
      .filter(({ box }) => box.top > 250 && box.bottom < innerHeight - 150)
      .sort((a, b) => a.box.top - b.box.top || a.box.left - b.box.left)
      .map(({ title }) => title),
  );
}

async function waitForPicture(): Promise<void> {
  // A page without a video counts as 0, so this also waits for the player itself to appear.
  await phone.page.waitForFunction(() => (document.querySelector('video')?.currentTime ?? 0) > 0);
}

/**
 * The button's name grows with the filters in use, as in "Filtres, 2", hence a pattern for its
 * start. The return of "Pour vous" tells that the rails have replaced the grid.
 */
async function showEverything(): Promise<void> {
  await named(/^Filtres/).click();
  await button(phone.page, 'Tout').click();
  await button(phone.page, 'Voir les titres').click();
  await group(phone.page, 'Pour vous').waitFor();
}

test('a filtered grid stands where it was after a film, which the library offers to resume', async () => {
  const { page } = phone;
  await openTab(phone.page, 'Films');
  await button(page, 'Filtres').click();
  await named(/^Drame, /).click();
  await page.getByRole('radio', { name: 'Note' }).click();
  await button(page, 'Voir les titres').click();
  await button(page, 'Filtres, 2').waitFor();
  await group(phone.page, 'Pour vous').waitFor({ state: 'detached' });

  // Stops 300 pixels apart show some films twice, and the set counts each title once. More than 82
  // titles takes the scroll past two pages of 40, so the place to come back to lies in the third
  // at least.
  const seen = new Set<string>();
  const scrollOn = async () => {
    for (const title of await filmsInSight()) seen.add(title);
    await films().evaluate((list) => list.scrollBy(0, 300));
    return seen.size;
  };
  await expect.poll(scrollOn, { timeout: 90_000 }).toBeGreaterThan(2 * PAGE_SIZE + 2);
  await phone.settle();
  const before = { scroll: await filmsScroll(), titles: await filmsInSight() };
  const [title = ''] = before.titles;

  // A locator is looked up again at each use, so this one still finds the poster after the grid
  // has been left and rebuilt, and after the phone is turned.
  const poster = films().getByRole('img', { name: `Affiche ${withDe(title)}`, exact: true });
  await poster.click();
  await heading(page, title).waitFor();
  await named(/^Lecture/).click();
  await waitForPicture();
  // Waits for a second of real playing after the leap, so that the position to resume is one the
  // player has reached. The library's "20 min restantes" below follows from these ten minutes.
  await page.locator('video').evaluate(async (video: HTMLVideoElement) => {
    video.currentTime = 600;
    while (video.currentTime < 601) await new Promise(requestAnimationFrame);
  });
  await stopPlaying(phone.page);
  await named(/^Reprendre/).waitFor();
  await button(page, 'Retour').click();
  await films().waitFor();
  await phone.settle();
  expect({ scroll: await filmsScroll(), titles: await filmsInSight() }).toEqual(before);

  // Held sideways, the grid has other rows, and lower ones.
  await page.setViewportSize(TURNED);
  await phone.settle();
  // A poster that isn't drawn gives NaN, which fails both comparisons below, where a 0 would have
  // passed for the top of the screen.
  const posterY = async () => Math.round((await poster.boundingBox())?.y ?? Number.NaN);
  const turnedY = await posterY();
  expect(turnedY).toBeGreaterThanOrEqual(0);
  expect(turnedY).toBeLessThan(TURNED.height - 100);
  // Going back up 240 pixels must move the poster down by as much, say from 120 to 360. Any other
  // figure would mean that rows above it changed height as they came into sight.
  await films().evaluate((list) => list.scrollBy(0, -240));
  await phone.settle();
  expect(await posterY()).toBe(turnedY + 240);
  await page.setViewportSize(PHONE_VIEWPORT);

  await openTab(phone.page, 'Ma bibliothèque');
  await page.getByRole('button', { name: `Reprendre ${title}, 20 min restantes` }).waitFor();
  await phone.screenshot('library-resume');
  await button(page, 'Historique').click();
  await page.getByRole('button', { name: `${title}, Film · ` }).waitFor();
  await phone.screenshot('library-history');
  await button(page, 'Effacer l’historique').click();
  await button(page, 'Effacer').click();
  await heading(page, 'Rien dans l’historique').waitFor();
  // Clearing the history must leave the place to resume alone: the film is still offered here.
  await button(page, 'Reprendre').click();
  await page.getByRole('button', { name: `Reprendre ${title}` }).waitFor();
});

test('a person opens whatever signs the name holds, from the credits or from a link', async () => {
  const { page } = phone;
  const expectPerson = async (name: string, summary: string) => {
    await heading(page, name).waitFor();
    await page.getByTestId('person').getByText(summary, { exact: true }).waitFor();
  };
  // The query lacks the accent and the ligature, and has its words in another order than "L’Oeil
  // du Zéphyr".
  await phone.goto('/movies?q=oeil+zephyr');
  await group(phone.page, 'Pour vous').waitFor({ state: 'detached' });
  await button(page, `Lire ${OWN_FILM.title}`).waitFor();
  await named(/^L’Oeil du Zéphyr, /).click();
  await button(page, '100 % Zoé').click();
  await expectPerson('100 % Zoé', 'Acteur dans 1 titre');
  // After a reload the page has its address and the stored library to go by, so the name must
  // survive both the percent sign and the accent.
  await page.reload();
  await expectPerson('100 % Zoé', 'Acteur dans 1 titre');
  await phone.screenshot('person');

  // A panel's credits are split at slashes and need a letter, so these two can only come by a link.
  await phone.goto(`/person/${encodeURIComponent('AC/DC')}`);
  await expectPerson('AC-DC', 'Acteur dans 1 titre');
  await phone.goto(`/person/${encodeURIComponent('100 %')}`);
  await expectPerson('100 %', 'Aucun film ni série dans vos langues');
  // This page was opened by its link, and Back must still lead somewhere: to the films.
  await button(page, 'Retour').click();
  await heading(page, 'Films').waitFor();
});

test('search finds each kind whatever the accents, and Enter opens the first result', async () => {
  const { page } = phone;
  const results = page.getByTestId('search');
  await phone.goto('/search');
  // The queries drop accents, change case, skip the "4 :" inside a title, or add an accent that
  // the title hasn't got, as in "dörmants".
  for (const [typed, group, result] of [
    ['equipe', 'Chaînes', /^L’Équipe/i],
    ['edition du soir', 'En direct et ce soir', /^L’Édition du soir, .* sur /],
    ['ASTRALIS heritage', 'Films', /^Astralis 4 : Héritage, /],
    ['dörmants', 'Séries', /^Les Dormants, /],
  ] as const) {
    await searchField().fill(typed);
    await results.getByRole('heading', { name: group }).waitFor();
    await results.getByRole('button', { name: result }).first().waitFor();
  }

  // The first result decides what Enter does: a film opens its page, while a channel starts
  // playing at once.
  await searchField().fill('zephyr oeil');
  await page.keyboard.press('Enter');
  await heading(page, OWN_FILM.title).waitFor();
  await button(page, 'Retour').click();
  await searchField().fill('tf1');
  await page.keyboard.press('Enter');
  await waitForPicture();
  // The provider's own log shows that a live stream was asked for, which a moving picture alone
  // would not tell.
  expect(phone.world.provider.requests.some((path) => path.startsWith('/live/'))).toBe(true);
  await stopPlaying(phone.page);
});

test('"Tout voir" hands the text to the films page, each time it is followed', async () => {
  const { page } = phone;
  const filmsField = field(page, 'Rechercher un film');
  await phone.goto('/search?q=mar');
  // The second round hands over the same text after the field was emptied, which would fail if an
  // unchanged value were taken for old news.
  for (let round = 0; round < 2; round++) {
    await page.getByTestId('search').getByRole('link', { name: 'Tout voir' }).first().click();
    await expect.poll(() => filmsField.inputValue()).toBe('mar');
    // The text leaves the address once the field has it, so that emptying the field isn't undone
    // by the address.
    await expect.poll(() => new URL(page.url()).search).toBe('');
    await filmsField.fill('');
    await openTab(phone.page, 'Rechercher');
  }
});

test('"Tout voir" opens a grid at its top, and "Tout" leads back to the rails', async () => {
  const { page } = phone;
  await phone.goto('/movies');
  await films().getByRole('link', { name: 'Tout voir' }).first().waitFor();
  // Scrolled well down first, so that a grid which inherited the rails' position would not read 0.
  await films().evaluate((list) => list.scrollBy(0, 1800));
  await phone.settle();
  await films().getByRole('link', { name: 'Tout voir' }).last().click();
  await button(page, 'Filtres, 1').waitFor();
  expect(await filmsScroll()).toBe(0);
  await showEverything();

  await films().getByRole('link', { name: 'Tout voir' }).first().click();
  // A film without a language must be found here too, in the grid behind the first rail.
  await button(page, `Lire ${UNTAGGED.title}`).waitFor();
  await showEverything();
});

test('of many films opened from the tab, the first leaves the memory, and Back builds it again', async () => {
  const { page } = phone;
  const opened: { url: string; title: string }[] = [];
  // Each round goes through the tab and takes the next poster, so the film pages pile up without a
  // Back between them.
  for (let index = 0; index < 6; index++) {
    await openTab(page, 'Films');
    const poster = films()
      .getByRole('img', { name: /^Affiche d/ })
      .nth(index);
    // The label is the title behind "Affiche de " or "Affiche d’": "Affiche d’Astralis" gives
    // "Astralis".
    const title = (await poster.getAttribute('aria-label'))?.replace(/^Affiche (de |d’)/, '') ?? '';
    await poster.click();
    await heading(page, title).waitFor();
    opened.push({ url: page.url(), title });
  }
  const [first = { url: '', title: '' }] = opened;
  // A page covered by others is hidden but may still be mounted. Counting hidden headings too
  // makes 0 mean that the page is gone, not just out of sight.
  const mounted = page.getByRole('heading', { name: first.title, exact: true, includeHidden: true });
  expect(await mounted.count()).toBe(0);

  // The number of steps back isn't fixed, as tab changes may add entries of their own, so the
  // address tells when to stop.
  while (page.url() !== first.url) await page.goBack();
  await heading(page, first.title).waitFor();
  await named(/^Lecture/).waitFor();
});

test('the adult films open at the first right code, and close when its time is over', async () => {
  const { page } = phone;
  // Installed before the navigation, so that the time limit started by the code runs on the clock
  // that is moved below.
  await page.clock.install();
  await phone.goto('/movies');
  await button(page, 'Filtres').click();
  await button(page, 'Adultes').click();
  await field(page, 'Nouveau code').fill('2468');
  await field(page, 'Confirmer le code').fill('2468');
  await button(page, 'Définir et ouvrir').click();
  await button(page, 'Voir les titres').click();
  await named(/^Nuits de velours/)
    .first()
    .waitFor();

  // One leap carries the page past the limit with nobody touching it: the grid must give way to
  // the rails by itself.
  await page.clock.fastForward(16 * MINUTE_MS);
  await group(phone.page, 'Pour vous').waitFor();
  expect(await named(/^Nuits de velours/).count()).toBe(0);
});
