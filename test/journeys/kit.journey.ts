/*
 * Tests the interface kit on its own, on boards that show controls, states, drawings, media, a
 * grid and behaviour over time. One phone serves all the tests; each opens the board it needs, and
 * the hook after it puts back the window size and the motion setting. Checks mostly go by role and
 * accessible name, so they also prove what a screen reader is told. Since the boards redraw after
 * a press, values are polled, and `nextFrames` comes first wherever the expected result is that
 * nothing changes.
 */
import { afterAll, afterEach, beforeAll, describe, expect, test } from 'vitest';
import { fluid } from '@/ui/tokens/layout';
import { MAX_FONT_SCALE } from '@/ui/tokens/type';
import { openPhone, PHONE_VIEWPORT, type Phone } from './support';

let phone: Phone;

beforeAll(async () => {
  phone = await openPhone({ entry: 'test/kit/index.tsx' });
});

// The window and the motion setting are put back before the check on errors: a failing check ends
// the hook, and the next test would otherwise inherit them.
afterEach(async () => {
  await phone.page.emulateMedia({ reducedMotion: 'no-preference' });
  await phone.page.setViewportSize(PHONE_VIEWPORT);
  expect(phone.errors.splice(0)).toEqual([]);
});

afterAll(() => phone?.close());

type Role = Parameters<Phone['page']['getByRole']>[0];

/**
 * Names must match whole: “Retirer” would otherwise also find longer names that contain it.
 */
const control = (role: Role, name: string) => phone.page.getByRole(role, { name, exact: true });
const button = (name: string) => control('button', name);
/**
 * Gives a function and not a text, so that `expect.poll` can read the element again at each try. A
 * single reading needs a second pair of brackets.
 */
const textOf = (testId: string) => () => phone.page.getByTestId(testId).textContent();
/**
 * Gives null when the focus is on the page's body, which has no label; the search box test uses
 * that to see that the focus was dropped.
 */
const focusedLabel = () => phone.page.evaluate(() => document.activeElement?.getAttribute('aria-label'));
/**
 * Goes by the attribute and not by role, so a sheet hidden from screen readers beneath another one
 * is listed too. The order is that of the document, the lowest sheet first.
 */
const openSheets = () =>
  phone.page.locator('[role=dialog]').evaluateAll((sheets) => sheets.map((sheet) => sheet.ariaLabel));

// These hold with any sans-serif face: the labels leave room for the widest a computer falls back on.
test.each([
  ['360', 360, 1],
  ['412', 412, 1],
  ['800', 800, 1],
  ['412-enlarged', 412, MAX_FONT_SCALE],
])('at %s, no control is cut off or leaves the window', async (name, width, fontScale) => {
  await phone.page.emulateMedia({ reducedMotion: 'reduce' });
  await phone.page.setViewportSize({ width, height: 2000 });
  for (const board of ['controls', 'states', 'drawings']) {
    await phone.goto(`/${board}`);
    await phone.page.getByRole('heading').first().waitFor();
    // The text is enlarged once the board is there and before anything is measured, as elements
    // drawn later would keep their size.
    await enlargeText(fontScale);
    await phone.screenshot(`kit-${board}-${name}`);
    // Collects the text of whatever is wider inside than its own box, or ends right of the window:
    // at a width of 360, a button ending at 372 is listed. A failure thus names the labels
    // concerned.
    const cut = await phone.page
      .locator('[role], [role] [dir=auto], input')
      .evaluateAll((views) =>
        views
          .filter(
            (view) => view.scrollWidth > view.clientWidth || view.getBoundingClientRect().right > innerWidth,
          )
          .map((view) => view.textContent),
      );
    expect(cut).toEqual([]);
  }
});

test.each([360, 412, 800])('at %d, rails, grid and sheet keep to the page’s margins', async (width) => {
  await phone.page.emulateMedia({ reducedMotion: 'reduce' });
  await phone.page.setViewportSize({ width, height: PHONE_VIEWPORT.height });
  // Both sides are rounded to whole pixels, as the fluid margin can be a fraction. With a margin
  // of 16 in a window of 412, the grid must run from 16 to 396.
  const margin = Math.round(fluid.pad(width));

  await phone.goto('/');
  // A card that isn't drawn yet counts as 0, which differs from the margin, so the poll goes on.
  await expect.poll(async () => Math.round((await button('Cap 0').boundingBox())?.x ?? 0)).toBe(margin);
  await phone.screenshot(`kit-media-${width}`);

  await phone.goto('/grid');
  await expect.poll(gridEdges).toEqual([margin, width - margin]);
  await phone.screenshot(`kit-grid-${width}`);

  await phone.goto('/controls');
  await button('Renommer').click();
  const sheet = phone.page.getByRole('dialog');
  // Measured only when fully opaque, so that the sheet's entrance is over. Unlike the rail and the
  // grid, it must span the whole width.
  await expect.poll(() => sheet.evaluate((panel) => getComputedStyle(panel).opacity)).toBe('1');
  expect(await sheet.boundingBox()).toMatchObject({ x: 0, width });
  await phone.screenshot(`kit-sheet-${width}`);
});

describe('controls', () => {
  test('each has its role, label and state', async () => {
    await phone.goto('/controls');
    await button('Regarder').waitFor();
    // The snapshot is the page as assistive technology gets it, with one line for each role, name
    // and state. The lines below are looked up one by one, so their order and nesting are free.
    const tree = await phone.page.locator('body').ariaSnapshot();
    for (const line of [
      'heading "Commandes"',
      'button "Indisponible" [disabled]',
      'button "Favori" [pressed]',
      'radiogroup "Bibliothèque"',
      'radio "Favoris" [checked]',
      'button "Toutes, 12480" [pressed]',
      'button "Sport, FR, 0"',
      'radio "Lien, Une adresse de playlist" [checked]',
      'checkbox "Français" [checked]',
      'textbox "Adresse"',
      'alert: Ces identifiants sont refusés.',
      'switch "Retour haptique" [checked]',
      'switch "Contenus adultes" [disabled]',
    ]) {
      expect(tree).toContain(line);
    }
    expect(tree).not.toContain('Caché');
    // A control without a name is written as its role followed by a colon or the line's end: `-
    // button` is caught, `- button "Favori"` is not. An image in the tree is refused as well,
    // since the drawings are decoration.
    expect(tree).not.toMatch(/- (img|(button|radio|switch|checkbox|textbox)(:|$))/m);
    // The attribute must be missing, not “false”, which would announce a plain button as a toggle.
    expect(await button('Retour').getAttribute('aria-pressed')).toBeNull();
  });

  test.each<[Role, string, string, string]>([
    ['switch', 'Retour haptique', 'aria-checked', 'true'],
    ['checkbox', 'Français', 'aria-checked', 'true'],
    ['button', 'Favori', 'aria-pressed', 'true'],
    ['button', 'Diagnostic', 'aria-expanded', 'false'],
  ])('the %s "%s" answers the space bar and Enter, once each', async (role, name, state, before) => {
    await phone.goto('/controls');
    const target = control(role, name);
    await target.press('Space');
    // One action flips the state, two would bring it back. Space must therefore leave the opposite
    // of `before`, and Enter must restore it.
    await expect.poll(() => target.getAttribute(state)).toBe(before === 'true' ? 'false' : 'true');
    await target.press('Enter');
    await expect.poll(() => target.getAttribute(state)).toBe(before);
  });

  test('Tab goes through them in order, past the disabled one', async () => {
    await phone.goto('/controls');
    await button('Supprimer').focus();
    for (const next of ['Plus tard', 'Retour', 'Chercher']) {
      await phone.page.keyboard.press('Tab');
      expect(await focusedLabel()).toBe(next);
    }
  });

  test('the search box empties itself and keeps the focus, until Escape', async () => {
    await phone.goto('/controls');
    const input = phone.page.getByLabel('Rechercher');
    await input.fill('phares');
    await button('Effacer').click();
    // The click on “Effacer” could take the focus with it; the field must be empty and have the
    // focus, ready for typing.
    expect([await input.inputValue(), await focusedLabel()]).toEqual(['', 'Rechercher']);
    expect(await button('Effacer').count()).toBe(0);
    await phone.page.keyboard.press('Escape');
    expect(await focusedLabel()).toBeNull();
  });

  test('a progress bar stays between 0 and 100, whatever it is given', async () => {
    await phone.goto('/states');
    const values = ['Import', 'Terminé', 'Inconnu'].map((name) =>
      control('progressbar', name).getAttribute('aria-valuenow'),
    );
    // The values shown stay inside the range, with 100 and 0 as the limits for the last two.
    expect(await Promise.all(values)).toEqual(['38', '100', '0']);
  });
});

describe('sheets and toasts', () => {
  test('back closes the top sheet only, and the focus returns to what opened each', async () => {
    await phone.goto('/controls');
    // Pressing a key focuses the button first, so there is a known place for the focus to return
    // to.
    await button('Renommer').press('Enter');
    await expect.poll(focusedLabel).toBe('Renommer la source');
    // Queries by role skip what is hidden from assistive technology, so a count of 0 means that
    // the controls behind the sheet are out of reach. The same holds below for the lower of two
    // sheets.
    expect(await button('Regarder').count()).toBe(0);
    await button('Retirer').press('Enter');
    await expect.poll(openSheets).toEqual(['Renommer la source', 'Retirer la source ?']);
    expect(await button('Enregistrer').count()).toBe(0);

    await phone.page.keyboard.press('Escape');
    await expect.poll(openSheets).toEqual(['Renommer la source']);
    await expect.poll(focusedLabel).toBe('Retirer');
    // Playwright would click the middle of the button; a point near its corner is given instead.
    await button('Fermer').click({ position: { x: 20, y: 20 } });
    await expect.poll(openSheets).toEqual([]);
    await expect.poll(focusedLabel).toBe('Renommer');
  });

  test('a field in a sheet keeps its caret, and shows what its owner made of the text', async () => {
    await phone.goto('/controls');
    await button('Renommer').click();
    const name = control('textbox', 'Nom');
    await name.click();
    await name.evaluate((field: HTMLInputElement) => field.setSelectionRange(0, 0));
    // Typed key by key from the start of “Salon”, the text grows to “Petit Salon”, and the owner
    // refuses the 7. If the caret jumped to the end after the first letter, the result would begin
    // with “PSalon”.
    await name.pressSequentially('Petit 7');
    expect(await name.inputValue()).toBe('Petit Salon');
  });

  test('a long sheet scrolls inside its share of the window, under the toasts', async () => {
    await phone.page.setViewportSize({ width: 412, height: 300 });
    await phone.goto('/controls');
    await button('Renommer').click();
    await button('Enregistrer').click();
    const toast = phone.page.getByRole('alert');
    // `elementFromPoint` passes over elements that ignore the pointer, so the toast is made to
    // accept it for this check. The point lies in the middle, 4 pixels above its lower edge; any
    // sheet drawn over the toast would be found there instead.
    const topmost = await toast.evaluate((pill) => {
      pill.style.pointerEvents = 'auto';
      const { x, y, width, height } = pill.getBoundingClientRect();
      return document.elementFromPoint(x + width / 2, y + height - 4)?.textContent;
    });
    expect(topmost).toBe('«\u202FSalon\u202F» enregistrée');
    // In a window 300 pixels high, the sheet starts at 36, which leaves 12 % of the height free
    // above it.
    await expect
      .poll(async () => Math.round((await phone.page.getByRole('dialog').boundingBox())?.y ?? 0))
      .toBe(36);
  });

  test('a new toast replaces the last and stays its own time, twice as long for an error', async () => {
    await phone.goto('/controls');
    // This board also has an alert of its own among its controls; the drawing inside tells the
    // toast from it.
    const toast = phone.page.locator('[role=alert]:has(svg)');
    await button('Regarder').click();
    // Taken before the click, so the time measured can't come out shorter than the toast's stay.
    // The first toast's timer, if it were still running, would remove the second one too early.
    const askedAt = Date.now();
    await button('Supprimer').click();
    expect(await toast.allTextContents()).toEqual([expect.stringContaining('n’a pas pu être supprimée')]);
    expect(await toast.getAttribute('aria-live')).toBe('assertive');
    await toast.waitFor({ state: 'detached' });
    expect(Date.now() - askedAt).toBeGreaterThanOrEqual(4400);
  });
});

describe('over time', () => {
  test('only the latest load counts, and a failure keeps what was loaded', async () => {
    await phone.goto('/behaviour');
    // The numbers name the loads in the order they began; the first is already under way when the
    // list starts. Load 2 answers, so the late answer of load 1 changes nothing. Load 3 fails and
    // 2 stays on show. Loads 4 and 5 then run together: the failure of 4 is ignored as the older
    // one, and the answer of 5 replaces both the value and the failure.
    for (const [press, shown] of [
      ['Recharger', 'rien, en cours'],
      ['Répondre 2', '2'],
      ['Répondre 1', '2'],
      ['Recharger', '2, en cours'],
      ['Échouer 3', '2, échec 3'],
      ['Recharger', '2, échec 3, en cours'],
      ['Recharger', '2, échec 3, en cours'],
      ['Échouer 4', '2, échec 3, en cours'],
      ['Répondre 5', '5'],
    ] as const) {
      await button(press).click();
      // Several steps expect the text to stay as it was. Without this pause, the poll would
      // succeed on the old text before a wrong change could appear.
      await nextFrames();
      await expect.poll(textOf('loaded')).toBe(shown);
    }
  });

  test('the newest claim lights the backdrop, and an older one leaving does not put it out', async () => {
    await phone.goto('/behaviour');
    // A first press makes a claim, a second one withdraws it. Grenat claims, then Forêt, which
    // wins as the newer one; Grenat leaves and Forêt's colour stays. Once both are gone, the
    // backdrop shows its three resting colours.
    for (const [press, colours] of [
      ['Grenat', '128.34.52'],
      ['Forêt', '34.96.70'],
      ['Grenat', '34.96.70'],
      ['Forêt', '38.64.128|22.92.104|60.48.136'],
    ] as const) {
      await button(press).click();
      await nextFrames();
      await expect.poll(textOf('ambient')).toBe(colours);
    }
  });

  test('a broken logo does not hide the next channel’s', async () => {
    await phone.goto('/behaviour');
    // The channel's name stands in for a picture that failed, so this waits for the failure before
    // moving on.
    await expect.poll(textOf('logo')).toBe('Rivage');
    await button('Chaîne suivante').click();
    await phone.page.getByTestId('logo').locator('img').waitFor();
    expect(await textOf('logo')()).toBe('');
  });

  test('a logo that failed is there as soon as the network is back', async () => {
    await phone.goto('/behaviour');
    await expect.poll(textOf('logo')).toBe('Rivage');
    const body = '<svg xmlns="http://www.w3.org/2000/svg" width="112" height="84"/>';
    // The address answers only from here on, after the first attempt has failed.
    await phone.page.route('**/unreachable.svg', (route) =>
      route.fulfill({ contentType: 'image/svg+xml', body }),
    );
    // Going offline and back makes the browser announce the network's return, without a reload or
    // a press.
    await phone.page.context().setOffline(true);
    await phone.page.context().setOffline(false);
    await expect.poll(textOf('logo')).toBe('');
  });

  test('the hero drifts only on screen; under reduced motion all stands still and it fills its frame', async () => {
    await phone.goto('/');
    const hero = phone.page.getByTestId('hero');
    const drifts = () =>
      hero.locator('[aria-hidden]:has(img)').evaluate((box) => box.getAnimations({ subtree: true }).length);
    await expect.poll(drifts).toBe(1);
    // The scrolling is done by this element and not by the window, so its own position is set.
    await phone.page.getByTestId('page').evaluate((page) => {
      page.scrollTop = 2000;
    });
    await expect.poll(drifts).toBe(0);
    await hero.scrollIntoViewIfNeeded();
    await expect.poll(drifts).toBe(1);

    await phone.page.emulateMedia({ reducedMotion: 'reduce' });
    await expect.poll(() => phone.page.evaluate(() => document.getAnimations().length)).toBe(0);
    // Without the drift, the picture must cover the same box as the hero, with no edge left bare
    // or cut off.
    expect(await hero.locator('img').boundingBox()).toEqual(await hero.boundingBox());
  });
});

describe('long lists', () => {
  test('a rail below the fold makes its entrance when it comes into view', async () => {
    await phone.goto('/');
    const rail = control('group', 'À revoir');
    const isDrawn = () =>
      rail
        .getByRole('button', { name: / 0$/ })
        .evaluate((card) => card.checkVisibility({ opacityProperty: true }));
    // Gives an entrance that doesn't wait for the rail to be seen the time to happen, so that “not
    // drawn” means something. A card with an opacity of 0 counts as not drawn.
    await phone.page.waitForTimeout(1000);
    expect(await isDrawn()).toBe(false);
    await rail.scrollIntoViewIfNeeded();
    await expect.poll(isDrawn).toBe(true);
    // Only part of the rail's cards may be in the document, even once it is in view.
    expect(await rail.getByRole('button').count()).toBeLessThan(30);
  });

  test('a rail makes its entrance when the window grows down to it', async () => {
    await phone.page.setViewportSize({ ...PHONE_VIEWPORT, height: 300 });
    await phone.goto('/');
    const card = control('group', 'À revoir').getByRole('button', { name: / 0$/ });
    const isDrawn = () => card.evaluate((view) => view.checkVisibility({ opacityProperty: true }));
    await phone.settle();
    expect(await isDrawn()).toBe(false);
    // The window grows and nothing scrolls, so the entrance can't depend on a scroll event.
    await phone.page.setViewportSize({ ...PHONE_VIEWPORT, height: 4000 });
    await expect.poll(isDrawn).toBe(true);
    await phone.page.setViewportSize(PHONE_VIEWPORT);
  });

  test('a grid of 10,000 reaches its end with few cards drawn, all between the margins', async () => {
    await phone.goto('/grid');
    const cards = phone.page.getByTestId('grid').getByRole('button');
    // The wheel acts on what lies under the pointer, so it is first put over the grid.
    await cards.first().hover();
    // One turn of the wheel may not reach the end while the list is still measuring itself, so
    // each try turns it again. The cards count from 0, which makes 9999 the last of 10,000.
    await expect
      .poll(async () => {
        await phone.page.mouse.wheel(0, 1_000_000);
        return cards.and(phone.page.getByLabel(/ 9999$/)).count();
      })
      .toBe(1);
    // Moves the pointer away before the cards are measured.
    await phone.page.mouse.move(0, 0);
    const lefts = await cards.evaluateAll((all) =>
      all.map((card) => Math.round(card.getBoundingClientRect().left)),
    );
    expect(lefts.length).toBeLessThan(50);
    // The set holds each distinct left edge once: three columns and nothing between them. The
    // steps of 131 and 130 come from rounding.
    expect(new Set(lefts)).toEqual(new Set([16, 147, 277]));
  });

  test('a grid fits a page that is narrower than the window', async () => {
    await phone.goto('/grid');
    await phone.page.addStyleTag({ content: '#root { margin: 0 40px }' });
    // The root is now 40 pixels narrower on each side, so the first column starts at 40 + 16 = 56.
    // A grid that measured the window instead would run past the right margin.
    await expect.poll(gridEdges).toEqual([40 + 16, PHONE_VIEWPORT.width - 40 - 16]);
  });

  test('a card that changes size just as its list gets shorter throws nothing', async () => {
    await phone.goto('/behaviour');
    await button('Second').waitFor();
    await phone.settle();
    // The observer clicks the card while the browser is reporting its new size, and that click
    // shortens the list. The list thus hears of a size for a card it is about to lose.
    await button('Second').evaluate((card: HTMLElement) => {
      card.style.height = '200px';
      new ResizeObserver(() => card.click()).observe(card);
    });
    await button('Premier').waitFor({ state: 'detached' });
    await nextFrames();
    expect(phone.errors).toEqual([]);
  });

  test('a list shows only its own items after a longer version of it was given up', async () => {
    await phone.goto('/behaviour');
    const rail = phone.page.getByRole('group', { name: 'Rail abandonné' });
    await rail.getByText('Un').waitFor();
    await phone.settle();
    await button('Allonger').click();
    await nextFrames();
    await button('Descendre').click();
    await nextFrames();
    expect(phone.errors).toEqual([]);
    // The text of the whole rail is compared, so an item left over from the longer version would
    // show.
    expect(await rail.innerText()).toBe('Un');
  });

  test('the cards of a rail are whole and of one height, whichever come, go and change places', async () => {
    await phone.goto('/behaviour');
    const rail = phone.page.getByRole('group', { name: 'Rail changeant' });
    for (const heights of ['120 90', '110 60', '90 100 110', '70 60 80 110 90']) {
      await phone.page.getByLabel('Hauteurs').fill(heights);
      await phone.page.keyboard.press('Enter');
      await phone.settle();
      const room = (await rail.boundingBox())?.height ?? 0;
      const cards = await rail.getByTestId('card').evaluateAll((all) => all.map((card) => card.clientHeight));
      // The heights typed in are part of the comparison only to name the case in a failure. One
      // distinct height means that the cards match, and the rail must be taller than the tallest
      // of them so that none is cut.
      expect([heights, new Set(cards).size, room > Math.max(...cards)]).toEqual([heights, 1, true]);
    }
  });

  test('a pointer pages a rail with buttons', async () => {
    await phone.page.setViewportSize({ width: 1000, height: 900 });
    await phone.goto('/?pointer');
    await control('group', 'En ce moment').hover();
    // At the start of the rail there is nothing to go back to; the button appears only after a
    // step forward.
    expect(await button('En ce moment : précédents').count()).toBe(0);
    await button('En ce moment : suivants').click();
    await button('En ce moment : précédents').waitFor();
    await expect.poll(async () => (await button('Horizon Sport 3').boundingBox())?.x).toBe(32);
  });
});

/** Lets the page draw what it was about to, so that "nothing changed" means something. */
function nextFrames(): Promise<unknown> {
  // The first callback runs before its frame is drawn, the second one after that, so one complete
  // frame lies between them.
  return phone.page.evaluate(async () => {
    await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
  });
}

/** Where the grid's first column starts and its last one ends. */
function gridEdges(): Promise<number[]> {
  return phone.page
    .getByTestId('grid')
    .getByRole('button')
    .evaluateAll((cards) => {
      const boxes = cards.map((card) => card.getBoundingClientRect());
      // Takes the outermost edges whatever the order of the cards. Without any card the result is
      // infinite, matches no expected margin, and lets a poll try again.
      const edges = [
        Math.min(...boxes.map(({ left }) => left)),
        Math.max(...boxes.map(({ right }) => right)),
      ];
      return edges.map(Math.round);
    });
}

/** Does what the phone's font-size setting does, which a browser has no match for. */
function enlargeText(scale: number): Promise<void> {
  // All sizes are read before the first is changed. With a scale of 1.5, a text of 16 pixels
  // inside another would otherwise inherit 24 and end at 36. A line height of “normal” follows the
  // font size by itself and is left alone.
  return phone.page.locator('[dir=auto], input').evaluateAll((texts, by) => {
    const sizes = texts.map((text) => {
      const { fontSize, lineHeight } = getComputedStyle(text);
      return { text, fontSize, lineHeight };
    });
    for (const { text, fontSize, lineHeight } of sizes) {
      text.style.fontSize = `calc(${fontSize} * ${by})`;
      if (lineHeight !== 'normal') text.style.lineHeight = `calc(${lineHeight} * ${by})`;
    }
  }, scale);
}
