/*
 * Measures the app as it is laid out in a phone's window of 360 by 740, where the other tests look
 * at props and text. Each test sets the window first, then renders the app or a single part, and
 * compares frames on the page. The rails are measured on real pages, filled by the first run.
 */
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { expect, test } from '@jest/globals';
import { storage } from '@test/platform/native/storage';
import { render, screen, waitFor } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import type { TestInstance } from 'test-renderer';
import { Figures } from '@/features/onboarding/Figures';
import { Button, LayerProvider, LayoutProvider, Sheet } from '@/ui';
import { lineGrowth } from './support/drawn-text';
import { frameOf, layOutOnPhone } from './support/layout';
import { launch, open, PATIENT, passFirstRun } from './support/phone';

const WINDOW = { width: 360, height: 740 };
const PAGE_MARGIN = 16;

const styleOf = ({ props }: TestInstance) => StyleSheet.flatten(props.style) ?? {};

/** How wide the cards of a rail are that are on screen, and how wide as many as fit should be. */
function measureCards(rail: TestInstance): { widths: number[]; expected: number[] } {
  // The list's cells are recognised by their style: rows placed absolutely, with a `left` of their
  // own.
  const cards = rail.queryAll((view) => {
    const { position, flexDirection, left } = styleOf(view);
    return position === 'absolute' && flexDirection === 'row' && left !== undefined;
  });
  // Cells drawn ahead, beyond the right edge, don't count as shown.
  const frames = cards.map(frameOf).filter(({ pageX }) => pageX < WINDOW.width);
  const [card] = cards;
  const [content] = card?.children ?? [];
  // Within `waitFor` this error only leads to another try, until time runs out.
  if (!card?.parent || !content || typeof content === 'string') throw new Error('A rail is empty.');
  const { width } = styleOf(content);
  // The container's width tells how many cards the rail has in all. Rounding absorbs the gaps of a
  // short rail; in a long one the window sets the limit below.
  const count = Math.round(frameOf(card.parent).width / Number(width));
  // A card that is cut by the edge counts. With cards 240 wide, (360 - 16) / 240 is 1.43, so two
  // are expected.
  const fitting = Math.min(count, Math.ceil((WINDOW.width - PAGE_MARGIN) / Number(width)));
  return { widths: frames.map((frame) => frame.width), expected: Array(fitting).fill(width) };
}

test('each rail shows as many cards as fit, as wide as they should be', async () => {
  await layOutOnPhone(WINDOW.width, WINDOW.height);
  await launch();
  await passFirstRun();
  const database = new DatabaseSync(join(storage.root, 'ivro.db'), { readOnly: true });
  // The ids come from the imported source, so a film's page can be chosen only after the first
  // run.
  const film = database.prepare('SELECT id FROM movies').get()?.id;
  database.close();

  for (const [path, lastRail] of [
    ['/', 'Récemment ajoutés'],
    ['/live', 'Jeunesse'],
    ['/movies', 'Action'],
    [`/movie/${film}`, 'Dans le même genre'],
  ] as const) {
    await open(path);
    await waitFor(() => {
      const rails = screen.container.queryAll(({ props }) => props.role === 'group');
      // The page's last rail must be there before the others are measured, or a page still loading
      // could pass.
      expect(rails.map(({ props }) => props['aria-label'])).toContain(lastRail);
      for (const rail of rails) {
        const { widths, expected } = measureCards(rail);
        expect([rail.props['aria-label'], widths]).toEqual([rail.props['aria-label'], expected]);
      }
    }, PATIENT);
  }
});

test('the content of a sheet fades out above the buttons', async () => {
  await layOutOnPhone(WINDOW.width, WINDOW.height);
  await render(
    <LayoutProvider formFactor="android">
      <LayerProvider>
        <Sheet
          visible
          title="Filtres"
          onClose={() => undefined}
          actions={<Button label="Voir les titres" />}
        />
      </LayerProvider>
    </LayoutProvider>,
  );
  // The fade has no label or role, so its gradient identifies it.
  const [fade] = screen.container.queryAll((view) =>
    String(styleOf(view).backgroundImage).startsWith('linear-gradient(to top'),
  );
  const button = screen.getByRole('button', { name: 'Voir les titres' });
  // The fade's lower edge must meet the button's top. Without a fade the left side is undefined,
  // and the test fails.
  expect(fade && frameOf(fade).pageY + frameOf(fade).height).toBe(frameOf(button).pageY);
});

test('figures that fill their tiles don’t grow with the system’s font size', async () => {
  await layOutOnPhone(WINDOW.width, WINDOW.height);
  await render(
    <LayoutProvider formFactor="android">
      <Figures
        figures={[
          { label: 'chaînes', value: 13_800 },
          { label: 'films', value: 740 },
        ]}
      />
    </LayoutProvider>,
  );
  // One decimal allows a difference below 0.05, so growth by the usual 1.15 would fail.
  await waitFor(async () => expect(await lineGrowth()).toBeCloseTo(1, 1));
});
