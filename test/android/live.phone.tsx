/*
 * Opens the guide in the running app and checks that scrolling replaces its rows.
 */
import '@test/platform/native/storage';
import { expect, test } from '@jest/globals';
import { fireEvent, screen } from '@testing-library/react-native';
import { launch, open, PATIENT, passFirstRun } from './support/phone';

test('the guide draws its channels and their programmes, and replaces them as it scrolls', async () => {
  await launch();
  await passFirstRun();
  await open('/live');
  await fireEvent.press(await screen.findByLabelText('Guide TV', {}, PATIENT));
  expect(await screen.findAllByLabelText(/, en cours sur /, {}, PATIENT)).not.toHaveLength(0);

  // Read anew at each call, as the rows change.
  const channels = () => screen.getAllByLabelText(/^Fiche d/).map(({ props }) => props.accessibilityLabel);
  const before = channels();
  // Scrolls by thirteen rows of 64, the guide's `rowHeight`.
  await fireEvent.scroll(screen.getByTestId('guide-rows'), {
    nativeEvent: { contentOffset: { y: 64 * 13 } },
  });
  // Exactly the first eight channels are gone; the others drawn before are still there.
  expect(before.filter((channel) => !channels().includes(channel))).toEqual(before.slice(0, 8));
  expect(channels().filter((channel) => !before.includes(channel))).not.toHaveLength(0);
});
