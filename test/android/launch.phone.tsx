import { expect, test } from '@jest/globals';
import { respond } from '@test/platform/native/expo-notifications';
import { screen } from '@testing-library/react-native';
import { launch, open, PATIENT, passFirstRun, settle } from './support/phone';

const page = (name: string) => screen.findByRole('heading', { name }, PATIENT);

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
  await settle();
  expect(screen.queryByRole('heading', { name: 'Actus' })).not.toBeNull();
  expect(screen.queryByRole('heading', { name: 'Films', includeHiddenElements: true })).toBeNull();
});
