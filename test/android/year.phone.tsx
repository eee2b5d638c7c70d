/*
 * Walks through the yearly recap on a freshly started app: it opens the page, reports the end of a
 * swipe by hand, goes back to the first card with a button, then moves on and shares the last one.
 * Each step starts from the card where the one before it ended. The share is checked through the
 * mock's recorded call and through the files on disk.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, jest, test } from '@jest/globals';
import { CAPTURED } from '@test/platform/native/react-native-view-shot';
import { storage } from '@test/platform/native/storage';
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { shareAsync } from 'expo-sharing';
import { Dimensions, ScrollView } from 'react-native';
import { launch, open, PATIENT, passFirstRun, press } from './support/phone';

jest.mock('expo-sharing', () => ({ isAvailableAsync: async () => true, shareAsync: jest.fn() }));

test('an empty year has two cards, a swipe is left alone, and the last goes to the share sheet as a picture', async () => {
  await launch();
  await passFirstRun();
  await open('/annee');
  await screen.findByLabelText('Carte 1 sur 2', {}, PATIENT);
  // Cleared here so that scrolls made while the page opened don't count in the checks below.
  const scrollTo = jest.mocked(ScrollView.prototype.scrollTo).mockClear();
  const [pager] = screen.container.queryAll(({ props }) => props.pagingEnabled === true).slice(-1);
  if (!pager) throw new Error('No pager');
  // One window width is the offset of the second page, so this event stands for a finished swipe
  // from card 1 to card 2.
  await fireEvent(pager, 'momentumScrollEnd', {
    nativeEvent: { contentOffset: { x: Dimensions.get('window').width } },
  });
  await screen.findByLabelText('Carte 2 sur 2');
  // The finger may be on the next swipe by now.
  expect(scrollTo).not.toHaveBeenCalled();
  await press('Revoir');
  expect(scrollTo).toHaveBeenCalledWith({ x: 0, animated: true });
  await press('Carte suivante');
  await press('Partager');

  await waitFor(() => expect(shareAsync).toHaveBeenCalled(), PATIENT);
  const [file = '', options] = jest.mocked(shareAsync).mock.calls[0] ?? [];
  expect(options).toEqual({ mimeType: 'image/png', dialogTitle: 'Partager mon année Ivro' });
  expect(readFileSync(file, 'utf8')).toBe(CAPTURED);
  // The shared file could be read just above, so it lies elsewhere than this path, which must be
  // empty by now.
  expect(existsSync(join(storage.root, 'capture.png'))).toBe(false);
});
