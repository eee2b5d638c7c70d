/*
 * Checks which page a start opens when a restart mark, a saved route, a link or a notification
 * each ask for one. Unmounting and launching again plays the part of a restart, with storage kept
 * in between.
 */
import { expect, test } from '@jest/globals';
import { File, Paths } from '@test/platform/native/expo-file-system';
import { respond } from '@test/platform/native/expo-notifications';
import { screen } from '@testing-library/react-native';
import { launch, open, PATIENT, passFirstRun, settle } from './support/phone';

const page = (name: string) => screen.findByRole('heading', { name }, PATIENT);

test('a restart opens the page it was on, not the link that Android hands out once more', async () => {
  // The mark must be written before the launch that is to find it.
  const mark = new File(Paths.cache, 'restart');
  mark.create({ intermediates: true });
  await mark.write(JSON.stringify({ route: '/scores', at: Date.now() }));
  const { getPathname } = await launch('/actus');
  expect(getPathname()).toBe('/scores');
});

test('a start goes back to the saved route, unless a notification chose another', async () => {
  await launch();
  await passFirstRun();
  await open('/movies');

  await screen.unmount();
  await launch();
  await page('Films');

  await screen.unmount();
  respond({ channelId: 'news:seisme', key: 'https://journal.example/a' });
  await launch();
  await page('Actus');
  // Waits for a late return to the saved route, which would otherwise come after the checks.
  // Hidden screens count too.
  await settle();
  expect(screen.queryByRole('heading', { name: 'Actus' })).not.toBeNull();
  expect(screen.queryByRole('heading', { name: 'Films', includeHiddenElements: true })).toBeNull();
});
