import { expect, test } from '@jest/globals';
import { launchFromNotification } from '@test/platform/native/expo-notifications';
import { act, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { launch, open, PATIENT, passFirstRun, settle } from './support/phone';

const page = (name: string) => screen.findByRole('heading', { name }, PATIENT);

async function relaunch(): Promise<void> {
  await screen.unmount();
  await launch();
}

test('a start goes back to the saved route, unless a notification chose another', async () => {
  await launch();
  await passFirstRun();
  await open('/movies');

  await relaunch();
  await page('Films');

  launchFromNotification({ channelId: 'news:seisme', key: 'https://journal.example/a' });
  await relaunch();
  await page('Actus');
  await settle();
  expect(screen.queryByRole('heading', { name: 'Actus' })).not.toBeNull();
  expect(screen.queryByRole('heading', { name: 'Films', includeHiddenElements: true })).toBeNull();
});

test('of two links followed at once, the last one counts, and back leads to the page before them', async () => {
  await launch();
  await passFirstRun();
  await open('/movies');
  await act(async () => {
    for (const name of ['Zorglub', 'Bulgroz']) router.navigate(`/ouvrir?chaine=${name}`);
  });
  expect(await screen.findByDisplayValue('Bulgroz', {}, PATIENT)).toBeTruthy();
  await settle();

  await act(async () => router.back());
  await page('Films');
  expect(screen.queryByText('Recherche de la chaîne…', { includeHiddenElements: true })).toBeNull();
});
