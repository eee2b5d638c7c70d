import { buildWeb } from '@host/build';
import { Content, startStandIns } from '@test/stand-ins';
import type { Locator, Page } from 'playwright-core';
import { beforeAll, expect, onTestFinished, test } from 'vitest';
import { openPhone, type Phone, type PhoneOptions, SMALLEST, TURNED } from './support';
import { button, field, heading } from './support/locators';
import { alertUnder, goToSourceForm, recordTexts, submitLink } from './support/onboarding';
import { readDatabase } from './support/read-database';
import { watchToasts } from './support/toasts';

const REFUSED =
  'Le serveur n’accepte pas cet identifiant ou ce mot de passe. Vérifiez-les auprès de votre fournisseur.';
const NOT_A_PLAYLIST =
  'Ce lien ne mène pas à une playlist. Vérifiez l’adresse\u00a0: elle se termine souvent par .m3u ou .m3u8.';
const NO_ANSWER = 'La source ne répond pas. Le serveur est peut-être momentanément indisponible.';
const CHOOSE_FILE = 'Choisir un fichier .m3u / .m3u8';
/**
 * The limit for the import alone. The test itself gets twice as long, for the steps around it.
 */
const LARGE_IMPORT_MS = 180_000;
const AN_HOUR_MS = 3_600_000;

let root: string;

// Building takes long and no test changes the result, so it is done once.
beforeAll(async () => {
  root = await buildWeb();
});

async function freshStart(entries: number, browser?: PhoneOptions['browser']) {
  const standIns = await startStandIns({ entries });
  onTestFinished(() => standIns.close());
  const phone = await openPhone({ root, browser });
  // Vitest runs these callbacks last first, so the phone closes before the servers it talks to.
  // The errors are compared after closing, which includes those of the last moments.
  onTestFinished(async () => {
    await phone.close();
    expect(phone.errors).toEqual([]);
  });
  return { standIns, phone, page: phone.page };
}

/** Lets the step's entrance end first. */
async function photograph(phone: Phone, step: string): Promise<void> {
  await phone.page.getByLabel('Chargement d’Ivro').waitFor({ state: 'detached' });
  const title = phone.page.getByRole('heading').first();
  await expect.poll(() => title.evaluate(isOpaque)).toBe(true);
  await phone.screenshot(`first-run-${step}`);
}

/**
 * Opacity isn't inherited: a title can report 1 inside a parent that is still fading in. So the
 * whole chain up to the root has to be opaque.
 */
function isOpaque(element: Element): boolean {
  for (let box: Element | null = element; box; box = box.parentElement) {
    if (getComputedStyle(box).opacity !== '1') return false;
  }
  return true;
}

async function pickFile(page: Page, name: string, content: Buffer): Promise<void> {
  // The chooser is awaited before the click that opens it. Afterwards the button carries the
  // file's name, which shows that the form has taken the file.
  const chooser = page.waitForEvent('filechooser');
  await button(page, CHOOSE_FILE).click();
  await (await chooser).setFiles({ name, mimeType: 'text/plain', buffer: content });
  await button(page, name).waitFor();
}

/** The browser's database lives in a worker: the statement is spoilt on its way there. */
function failNextStatement(page: Page, start: string): Promise<void> {
  // Only a message whose SQL starts with the wanted words is changed, and the original function
  // returns right then, so the next try succeeds. The trap is armed before the action that sends
  // the statement, and waits in the page until one matches.
  return page.evaluate((wanted) => {
    const { postMessage } = Worker.prototype;
    Worker.prototype.postMessage = function (message: { data?: { source?: string } }) {
      if (message.data?.source?.startsWith(wanted)) {
        message.data.source = 'NO SUCH STATEMENT';
        Worker.prototype.postMessage = postMessage;
      }
      postMessage.call(this, message);
    };
  }, start);
}

/** The same for a statement that is prepared already, and only known by its values. */
function failNextWriteOf(page: Page, text: string): Promise<void> {
  return page.evaluate((wanted) => {
    const { postMessage } = Worker.prototype;
    Worker.prototype.postMessage = function (message: {
      data?: { bindParams?: object; nativeStatementId?: number };
    }) {
      // The bound values are searched as text, so a key such as "preferredLanguages" is enough to
      // recognise the write. An id of -1 then points the message at no prepared statement.
      if (message.data?.bindParams && JSON.stringify(message.data.bindParams).includes(wanted)) {
        message.data.nativeStatementId = -1;
        Worker.prototype.postMessage = postMessage;
      }
      postMessage.call(this, message);
    };
  }, text);
}

/**
 * Drops all but the digits, so "Tri par langue42 %" gives 42. A text without digits gives 0.
 */
const numberIn = (text: string) => Number(text.replace(/\D/g, ''));
const rowTexts = (page: Page) => page.getByRole('listitem').allTextContents();

test('a new user imports 20,000 entries, and Ivro opens on its shell from then on', {
  timeout: 2 * LARGE_IMPORT_MS,
}, async () => {
  const { standIns, phone, page } = await freshStart(20_000);
  await heading(page, 'Toute votre télé. Sans le désordre.').waitFor();
  await photograph(phone, '1-welcome');
  await button(page, 'Commencer').click();
  expect(await page.getByRole('checkbox', { checked: true }).allTextContents()).toEqual(['FrançaisFR']);
  await photograph(phone, '2-languages');
  await button(page, 'Continuer').click();
  await heading(page, 'Ajoutez votre première source.').waitFor();
  await photograph(phone, '3-source');

  // Both recordings start before the link is sent, as the steps go by too quickly to be caught one
  // by one.
  const activeRows = await recordTexts(page, '[role=listitem][aria-busy=true]');
  // The label holds the final figure from the start while the text inside counts up to it, so one
  // selector follows the whole count.
  const filmFigures = await recordTexts(page, '[aria-label="10\u202f000"]');
  await submitLink(page, standIns.playlistUrl());
  await heading(page, 'Ivro range vos chaînes…').waitFor();
  await photograph(phone, '4-import');
  await heading(page, 'C’est prêt.').waitFor({ timeout: LARGE_IMPORT_MS });

  const ticked = await activeRows();
  // Without its percentage a row leaves just its name, and a set keeps the order in which names
  // first came. So this checks which steps ran and their order: "Tri par langue42 %" and "Tri par
  // langue60 %" are one entry.
  expect([...new Set(ticked.map((text) => text.replace(/\d+\s%$/, '')))]).toEqual([
    'Lecture de la playlist',
    'Regroupement des doublons',
    'Tri par langue',
    'Association du guide TV',
  ]);
  const percents = ticked.map(numberIn);
  // Compared with a sorted copy, the progress may stand still but never fall, not even from one
  // step to the next.
  expect(percents).toEqual([...percents].sort((a, b) => a - b));
  expect(percents.length).toBeGreaterThan(8);
  await expect.poll(async () => (await filmFigures()).at(-1)).toBe('10\u202f000');
  expect((await filmFigures()).length).toBeGreaterThan(1);
  // A row's name and its result are separate texts read without a space between them. The 4,000
  // channel entries become 2,000 channels once duplicates are grouped.
  expect(await rowTexts(page)).toEqual([
    'Lecture de la playlist4\u202f000 chaînes\u00a0· 10\u202f000 films',
    'Regroupement des doublons2\u202f000 chaînes uniques',
    'Tri par langueFrançais',
    expect.stringMatching(/^Association du guide TV\d+ chaînes associées$/),
  ]);
  // The label alone could match before the count is over, so the text inside has to read 600 as
  // well.
  await page.getByLabel('600', { exact: true }).getByText('600').waitFor();
  await photograph(phone, '5-ready');

  const toast = await watchToasts(page);
  await button(page, 'Découvrir Ivro').click();
  await toast('Bienvenue dans Ivro');
  await page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
  await photograph(phone, '6-shell');

  // The pictures of home come in their own time.
  const readings = () => standIns.requests.filter((path) => !path.startsWith('/pictures/'));
  // A copy of the log as it stands before the restart. It must be the same afterwards, which shows
  // that the library came from the database and the source wasn't read again.
  const before = readings();
  await phone.restart();
  await phone.page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
  expect(await button(phone.page, 'Commencer').count()).toBe(0);
  await expect
    .poll(() => readDatabase(phone, 'SELECT status, (SELECT count(*) FROM entries) AS entries FROM sources'))
    .toEqual([{ status: 'ok', entries: 20_000 }]);
  expect(readings()).toEqual(before);
});

test.each([
  [360, 640],
  [412, 915],
  [915, 412],
  [800, 1280],
])(
  'at %i × %i the titles and the welcome’s button are in sight, and the tiles are even',
  async (width, height) => {
    const { standIns, phone, page } = await freshStart(200, { viewport: { width, height } });
    // The whole height has to fit: on a screen of 412, a button at 380 that is 48 high ends at 428
    // and fails. A part that isn't drawn has no box and fails too.
    const isInSight = async (part: Locator) => {
      const box = await part.boundingBox();
      return box !== null && box.y >= 0 && box.y + box.height <= height;
    };
    const welcome = heading(page, 'Toute votre télé. Sans le désordre.');
    await photograph(phone, `${width}-welcome`);
    expect([await isInSight(welcome), await isInSight(button(page, 'Commencer'))]).toEqual([true, true]);
    // innerText follows the layout, so the break between the two sentences is checked as it is
    // shown.
    expect(await welcome.innerText()).toBe('Toute votre télé.\nSans le désordre.');

    await goToSourceForm(page);
    await submitLink(page, standIns.playlistUrl());
    await heading(page, 'C’est prêt.').waitFor();
    await phone.settle();
    await photograph(phone, `${width}-ready`);
    expect(await isInSight(heading(page, 'C’est prêt.'))).toBe(true);
    // Goes from the label up to its parent, the tile, whose box is the one to compare.
    const tiles = ['chaînes', 'films', 'séries'].map((label) =>
      page.getByText(label, { exact: true }).locator('..'),
    );
    const boxes = await Promise.all(tiles.map((tile) => tile.boundingBox()));
    // Equal tops and equal rounded widths make equal strings, so a single one is left when the
    // three tiles stand in one row. Rounding lets 109.3 and 109.4 pass as even.
    expect(new Set(boxes.map((box) => box && `${box.y} ${Math.round(box.width)}`)).size).toBe(1);
  },
);

test('the focus follows the steps, a failed save is told, and a field in error shows both', async () => {
  const { page } = await freshStart(0);
  const focused = () => page.locator(':focus').innerText();
  await button(page, 'Commencer').hover();
  const background = () => button(page, 'Commencer').evaluate((it) => getComputedStyle(it).backgroundColor);
  await expect.poll(background).toBe('rgb(159, 165, 172)');
  // Pressed by key, so that the focus is on a button which is about to go. The text of the focused
  // element then tells where it went.
  await button(page, 'Commencer').press('Enter');
  await expect.poll(focused).toMatch(/^Dans quelle langue\nregardez-vous/);

  // The trap spoils one write. The first Enter shows the alert, and the same key pressed again
  // gets through to the next step.
  await failNextWriteOf(page, 'preferredLanguages');
  await button(page, 'Continuer').press('Enter');
  await page.getByRole('alert').getByText('Ivro n’a pas pu enregistrer vos données.').waitFor();
  await button(page, 'Continuer').press('Enter');
  await expect.poll(focused).toMatch(/^Ajoutez votre/);

  await submitLink(page, 'télé');
  const link = field(page, 'Adresse de la playlist');
  await alertUnder(link).waitFor();
  // The error must not hide the focus, nor the focus the error, so both are read while the field
  // has the two at once.
  await link.focus();
  expect(await link.getAttribute('aria-invalid')).toBe('true');
  await expect.poll(() => link.evaluate((input) => getComputedStyle(input).outlineWidth)).toBe('2px');
});

test('a double tap on "Commencer" chooses no language', async () => {
  const { page } = await freshStart(0);
  // The page was already open, so it is loaded again for its code to start on the installed clock.
  await page.clock.install();
  await page.reload();
  // A trial click waits until the button can be pressed but doesn't press it, so the entrance is
  // over before the clock stops.
  await button(page, 'Commencer').click({ trial: true });
  // With the clock held, the second tap is a quick one on any machine.
  await page.clock.pauseAt(Date.now() + AN_HOUR_MS);
  // A dispatched click, and the forced one after it, skip the usual wait for an element to be
  // still. The second tap thus lands on the language that has just taken the button's place.
  await button(page, 'Commencer').dispatchEvent('click');
  const english = page.getByRole('checkbox', { name: 'English' });
  await english.click({ force: true });
  await page.clock.resume();
  // Once time runs again a tap counts as usual: Español is ticked, while English, hit by the
  // second tap, is not.
  await page.getByRole('checkbox', { name: 'Español' }).click();
  expect(await page.getByRole('checkbox', { checked: true }).allTextContents()).toEqual([
    'FrançaisFR',
    'EspañolES',
  ]);
});

test('a link that fails says why in the right place, and keeps all that was typed', async () => {
  const { standIns, phone, page } = await freshStart(200);
  await page.clock.install();
  await page.reload();
  await goToSourceForm(page);
  await button(page, 'Options avancées').click();
  await field(page, 'Guide TV (XMLTV)').fill('guide.xml');
  // The wrong guide address is now folded away, yet its sentence must come into view when the form
  // is sent.
  await button(page, 'Masquer les options avancées').click();
  await submitLink(page, standIns.playlistUrl());
  await page.getByText('L’adresse du guide doit commencer par http:// ou https://.').waitFor();

  const typed = { 'Nom (facultatif)': 'Salon', 'Guide TV (XMLTV)': standIns.guideUrl() };
  for (const [label, text] of Object.entries(typed)) await field(page, label).fill(text);
  const link = field(page, 'Adresse de la playlist');

  // Compares with the address just sent, since each fault has its own and the field must still
  // show that one.
  async function expectAllKept(address: string) {
    expect(await link.inputValue()).toBe(address);
    for (const [label, text] of Object.entries(typed))
      expect(await field(page, label).inputValue()).toBe(text);
  }

  for (const [fault, sentence] of [
    ['html', NOT_A_PLAYLIST],
    ['401', REFUSED],
    ['empty', NOT_A_PLAYLIST],
  ] as const) {
    await submitLink(page, standIns.playlistUrl(fault));
    // One sentence exactly: the one from the fault before must be gone, not joined by the new one.
    await expect.poll(() => alertUnder(link).allTextContents()).toEqual([sentence]);
    await expectAllKept(standIns.playlistUrl(fault));
  }
  await photograph(phone, 'empty-link');

  // Takes the first response that comes once the server has logged the stalled request, so the
  // clock isn't moved before the answer has begun.
  const head = page.waitForResponse(() => standIns.requests.some((path) => path.endsWith('fault=stall')));
  await submitLink(page, standIns.playlistUrl('stall'));
  await head;
  await heading(page, 'Ivro range vos chaînes…').waitFor();
  await photograph(phone, 'stalled-waiting');
  // The wait for more bytes starts again with each that arrives, so no single leap is sure to end it.
  await expect
    .poll(() => page.clock.fastForward(20_000).then(() => page.getByRole('alert').allTextContents()))
    .toEqual([NO_ANSWER]);
  // Silence isn't the fault of what was typed, so the sentence must not stand under the link's
  // field.
  expect(await alertUnder(link).count()).toBe(0);
  await expectAllKept(standIns.playlistUrl('stall'));
  await photograph(phone, 'stalled');

  await submitLink(page, standIns.playlistUrl());
  await heading(page, 'C’est prêt.').waitFor();
  // Left before the last button: the library is there, so the onboarding is not shown again.
  await phone.restart();
  await phone.page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
});

test('a playlist file is imported after a wrong one, on a small phone', async () => {
  const { standIns, phone, page } = await freshStart(200, { viewport: SMALLEST });
  await goToSourceForm(page);
  await page.getByRole('radio', { name: 'Fichier' }).click();
  // The content is judged, not the name: this is plain text without a single channel.
  await pickFile(page, 'recette.txt', Buffer.from('Deux œufs, un peu de farine.'));
  await button(page, 'Ajouter la source').click();
  await expect
    .poll(() => alertUnder(button(page, CHOOSE_FILE)).allTextContents())
    .toEqual(['Ce fichier ne ressemble pas à une liste de chaînes.']);
  await photograph(phone, 'wrong-file');

  // Only its bytes tell that this file is not in UTF-8.
  const playlist = `#EXTM3U\n#EXTINF:-1,FR| Télé Soleil\n${standIns.mediaUrl('ts')}\n`;
  // In Latin-1 each é is a single byte, which can't be read as UTF-8 here. The name stored below
  // proves that the encoding was worked out, and also that the "FR| " in front was taken off.
  await pickFile(page, 'télé.m3u', Buffer.from(playlist, 'latin1'));
  await button(page, 'Ajouter la source').click();
  await heading(page, 'C’est prêt.').waitFor();
  expect(await rowTexts(page)).toContain('Association du guide TVAucun guide fourni');
  await expect
    .poll(() => readDatabase(phone, 'SELECT name FROM channels'))
    .toEqual([{ name: 'Télé Soleil' }]);
});

test('an import that the end of Ivro cuts off goes on at the next starts, then waits for the user', async () => {
  const { standIns, phone, page } = await freshStart(200);
  // With the guide never answering, the import stops in its last step, after the channels have
  // been read.
  standIns.misbehave('guide', 'hang');
  await goToSourceForm(page);
  await submitLink(page, standIns.playlistUrl());
  const guideStep = (at: Page) => at.getByRole('listitem').filter({ hasText: 'Association du guide TV' });
  await expect.poll(() => guideStep(page).getAttribute('aria-busy')).toBe('true');

  // Twice the next start takes the import up by itself, and the bar must soon stand above 80
  // rather than begin again. An absent value reads as 0 and keeps the poll going.
  for (let start = 0; start < 2; start++) {
    await phone.restart('/sources');
    const banner = phone.page.getByRole('progressbar', { name: /^Ivro range/ });
    await expect.poll(() => banner.getAttribute('aria-valuenow').then(Number)).toBeGreaterThan(80);
  }
  await phone.page.getByText('Synchronisation…').waitFor();
  await photograph(phone, 'taken-up');
  // The third start no longer tries: it says that the import was interrupted and leaves it to the
  // button.
  await phone.restart('/sources');
  await phone.page.getByText('Dernière synchronisation : interrompue').waitFor();
  await photograph(phone, 'left-to-the-user');

  // The guide answers again, so the refresh asked for by hand can reach its end.
  standIns.behave();
  await button(phone.page, 'Actualiser').click();
  await phone.page.getByText('Active', { exact: true }).waitFor();
});

test.each([
  ['a pairing link', '/sync?code=ABCDEFGHJKMNPQRSTUVWXYZ2', 'Associer cet appareil ?'],
  ['an invitation to a room', '/pronostics?salon=bar-234', 'Rejoindre un salon'],
])('%s opened during the first run is followed once the app is there', async (_, link, title) => {
  const { standIns, phone, page } = await freshStart(200);
  // The link is opened before there is a library, so the onboarding comes first and the link has
  // to be remembered until it is over.
  await phone.goto(link);
  await goToSourceForm(page);
  await submitLink(page, standIns.playlistUrl());
  await button(page, 'Découvrir Ivro').click();
  await page.getByRole('dialog', { name: title }).waitFor();
  // Back closes the dialog and must uncover the home tab, not the onboarding.
  await page.goBack();
  await page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
});

test('another try after a failed save goes on with the same source, even at another address', async () => {
  const { standIns, phone, page } = await freshStart(200);
  await goToSourceForm(page);
  // The source itself is stored by then and its entries are what fails, which leaves a row with
  // the status "error".
  await failNextStatement(page, 'INSERT INTO entries');
  await submitLink(page, standIns.playlistUrl());
  await page.getByRole('alert').getByText('Ivro n’a pas pu enregistrer vos données.').waitFor();
  await expect.poll(() => readDatabase(phone, 'SELECT status FROM sources')).toEqual([{ status: 'error' }]);

  await submitLink(page, standIns.playlistUrl('401'));
  await page.getByText(REFUSED).waitFor();
  await submitLink(page, standIns.playlistUrl('redirect'));
  await heading(page, 'C’est prêt.').waitFor();
  // Still a single row after three sends with three addresses: the source was taken up again each
  // time, not added anew.
  await expect.poll(() => readDatabase(phone, 'SELECT status FROM sources')).toEqual([{ status: 'ok' }]);
});

test('a panel account is refused, then empty, then imported, through back presses and a turned phone', async () => {
  const { standIns, phone, page } = await freshStart(200);
  await goToSourceForm(page);
  await page.getByRole('radio', { name: 'Compte' }).click();
  await field(page, 'Serveur').fill(new URL(standIns.url).host);
  await field(page, 'Identifiant').fill(standIns.username);
  const password = field(page, 'Mot de passe');
  await password.fill('oublié');

  // Escape stands for the back press and leads to the languages. The form is left with a password
  // typed, which must still be there when Enter is pressed on it later.
  await page.keyboard.press('Escape');
  await page.getByRole('checkbox', { name: 'English' }).click();
  await page.setViewportSize(TURNED);
  await button(page, 'Continuer').click();
  await password.waitFor();
  await password.press('Enter');
  await expect.poll(() => alertUnder(password).allTextContents()).toEqual([REFUSED]);
  expect(await password.inputValue()).toBe('oublié');
  await photograph(phone, 'refused-account');

  const { content } = standIns;
  // The right password now opens an account with no entries. The full content was set aside just
  // before and returns for the last try.
  standIns.content = new Content(0);
  await password.fill(standIns.password);
  await password.press('Enter');
  await heading(page, 'Cette playlist ne contient rien').waitFor();
  await photograph(phone, 'empty-account');
  await button(page, 'Modifier le lien').click();
  expect(await field(page, 'Identifiant').inputValue()).toBe(standIns.username);
  // After the account was accepted the identifier stays but the password isn't shown again, so it
  // has to be typed once more.
  expect(await password.inputValue()).toBe('');

  standIns.content = content;
  await password.fill(standIns.password);
  await password.press('Enter');
  await heading(page, 'C’est prêt.').waitFor();
  // English was ticked during the step back, so its mention here shows that a choice changed on
  // the way is the one used.
  await page.getByText(/^\d+ chaînes en français et anglais\./).waitFor();
  await page.getByText('séries', { exact: true }).waitFor();
  await photograph(phone, 'ready-account');
});
