import { format } from 'node:util';
import { afterEach, beforeEach, expect, jest } from '@jest/globals';
// Gives each test a folder of its own. Loaded later, by the app, it would be too late to add its hooks.
import '@test/platform/native/storage';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

export const PATIENT = { timeout: 60_000 };

const errors: string[] = [];

beforeEach(() => {
  jest.spyOn(console, 'error').mockImplementation((...parts: unknown[]) => {
    const text = format(...parts);
    // The app runs on real time here, so most of its updates come outside `act`.
    if (!text.includes('act(...)')) errors.push(text);
  });
});
afterEach(() => expect(errors.splice(0)).toEqual([]));

/** Starts Ivro on an empty phone, by its icon or by a link. */
export async function launch(initialUrl = '/') {
  const app = await renderRouter('src/app', { initialUrl });
  jest.useRealTimers();
  return app;
}

export async function press(name: string | RegExp): Promise<void> {
  await fireEvent.press(await screen.findByRole('button', { name }, PATIENT));
}

/** From the welcome to the shell, with the stand-in provider's playlist. */
export async function passFirstRun(): Promise<void> {
  await press('Commencer');
  await press('Continuer');
  const address = await screen.findByLabelText('Adresse de la playlist', {}, PATIENT);
  await fireEvent.changeText(address, process.env.IVRO_TEST_PLAYLIST);
  await press('Ajouter la source');
  await press('Découvrir Ivro');
  // The first run ends by going home, which would replace a route opened sooner.
  await screen.findByRole('tab', { name: 'Accueil' }, PATIENT);
  await settle();
}

export async function open(path: string): Promise<void> {
  await act(async () => router.navigate(path));
  await settle();
}

/** Lets the screen's reads come back. */
export function settle(): Promise<void> {
  return act(() => new Promise<void>((resolve) => setTimeout(resolve, 300)));
}
