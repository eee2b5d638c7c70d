import '@test/platform/native/storage';
import { expect, test } from '@jest/globals';
import { fireEvent, screen } from '@testing-library/react-native';
import { launch, open, PATIENT, passFirstRun } from './support/phone';

test('the guide draws its channels and their programmes', async () => {
  await launch();
  await passFirstRun();
  await open('/live');
  await fireEvent.press(await screen.findByLabelText('Guide TV', {}, PATIENT));
  expect(await screen.findAllByLabelText(/, en cours sur /, {}, PATIENT)).not.toHaveLength(0);
});
