/*
 * Joins a prediction room through the app's own screens, first with the camera refused, then with
 * it allowed. `cameraAccess.answer` decides what the permission request returns, and `scan` plays
 * the part of the camera view. The code that results is read from the field where a user would
 * type it.
 */
import { expect, test } from '@jest/globals';
import { cameraAccess } from '@test/platform/native/expo-camera';
import { fireEvent, screen } from '@testing-library/react-native';
import { launch, open, PATIENT, passFirstRun, press } from './support/phone';

async function scan(data: string): Promise<void> {
  await fireEvent(await screen.findByTestId('camera', {}, PATIENT), 'barcodeScanned', { data });
}

const typedCode = async () => (await screen.findByLabelText('Code du salon', {}, PATIENT)).props.value;

test('joining a room asks for the camera, survives a refusal, and reads only the links of rooms', async () => {
  await launch();
  await passFirstRun();
  await open('/pronostics');
  await press('Rejoindre un salon');
  await press('Autoriser l’appareil photo');
  await screen.findByText('L’appareil photo n’est pas autorisé.', {}, PATIENT);
  expect(screen.queryByTestId('camera')).toBeNull();
  await press('Saisir le code à la main');
  expect(await typedCode()).toBe('');

  cameraAccess.answer = { granted: true, canAskAgain: true };
  await press('Scanner un QR code');
  await press('Autoriser l’appareil photo');
  // This link belongs to no room, so the camera stays open and the next `scan` still finds it.
  await scan('https://example.com/menu');
  await scan('ivro://pronostics?salon=K7QM2X');
  // The field shows the six characters in two groups: `K7QM2X` becomes `K7Q-M2X`.
  expect(await typedCode()).toBe('K7Q-M2X');
  expect(screen.queryByTestId('camera')).toBeNull();

  // Access was granted above, so the camera opens without asking again.
  await press('Scanner un QR code');
  await scan('https://cloud.example/j/BAR234');
  expect(await typedCode()).toBe('BAR-234');
});
