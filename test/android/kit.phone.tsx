/*
 * Renders parts of the interface kit on their own, as Android gets them, and checks what a screen
 * reader is told and how pictures recover from a failed load. The first test drives a small
 * component through one change of prop; the second sends load events by hand to three components
 * that show a picture.
 */
import { expect, jest, test } from '@jest/globals';
import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { AccessibilityInfo, StyleSheet } from 'react-native';
import { Crest } from '@/features/matches';
import {
  Button,
  ChannelLogo,
  FallbackPicture,
  Field,
  LayerProvider,
  LayoutProvider,
  Sheet,
  Text,
  ToastProvider,
  useToast,
} from '@/ui';
import { press } from './support/phone';

/**
 * One prop brings up both the error and the sheet, so their announcements compete in the same
 * update.
 */
function Saver({ isAsking }: { isAsking: boolean }) {
  const toast = useToast();
  return (
    <>
      <Button label="Garder" onPress={() => toast('Film gardé')} />
      <Field label="Nom" error={isAsking ? 'Ce nom est pris.' : null} />
      <Sheet visible={isAsking} title="Trier les films" onClose={() => undefined} />
    </>
  );
}

/**
 * Both renders take the same tree from here, so React updates the mounted components and doesn't
 * start them anew.
 */
const renderKit = (isAsking: boolean) => (
  <LayoutProvider formFactor="android">
    <ToastProvider>
      <LayerProvider>
        <Saver isAsking={isAsking} />
      </LayerProvider>
    </ToastProvider>
  </LayoutProvider>
);

test('a screen reader hears each toast and error once, and the name of a sheet that opens', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility');
  await render(renderKit(false));
  await press('Garder');
  const pill = screen.getByText('Film gardé', { includeHiddenElements: true }).parent;
  // The toast is announced by a call. A live region on top of that would have it read twice.
  expect(pill?.props['aria-live']).toBe('off');
  await screen.rerender(renderKit(true));
  // The whole list is compared, so a repeated or reordered announcement fails too.
  expect(announce.mock.calls).toEqual([['Film gardé'], ['Ce nom est pris.'], ['Trier les films']]);
  expect(screen.getByText('Ce nom est pris.', { includeHiddenElements: true }).props['aria-live']).toBe(
    'off',
  );
});

const PICTURE = 'https://tv.test/1.png';

test.each<[string, ReactElement]>([
  [
    'picture with a look of its own',
    <FallbackPicture key="" uri={PICTURE} style={{ position: 'relative', opacity: 0.9 }}>
      <Text>CAP</Text>
    </FallbackPicture>,
  ],
  ['logo', <ChannelLogo key="" name="CAP" logoUrl={PICTURE} width={56} height={42} base={16} />],
  [
    'crest',
    <Crest key="" side={{ name: 'Cap', abbreviation: 'CAP', crest: PICTURE }} color="#112233" size={40} />,
  ],
])('a %s that failed waits, unseen, for Android to load it when the network is back', async (_, shown) => {
  await render(shown);
  // `in` asks only whether the prop is there, so the picture is found even if its value is
  // undefined.
  const [image] = screen.container.queryAll(({ props }) => 'recyclingKey' in props);
  if (!image) throw new Error('No picture');
  const standIn = () => screen.queryByText('CAP', { includeHiddenElements: true });
  // Reads the props at each call, and so gives the style of that moment.
  const look = () => StyleSheet.flatten(image.props.style);
  const before = look();
  expect(standIn()).toBeNull();

  await fireEvent(image, 'error', { nativeEvent: {} });
  expect(standIn()).toBeTruthy();
  // The very same element must still be mounted, since a picture that was removed couldn't load
  // later.
  expect(screen.container.queryAll((element) => element === image)).toHaveLength(1);
  // Out of the flow and transparent, it leaves its place to the fallback text.
  expect(look()).toMatchObject({ position: 'absolute', opacity: 0 });

  await fireEvent(image, 'load', { nativeEvent: {} });
  expect(standIn()).toBeNull();
  // The first case brings its own position and an opacity of 0.9, which must come back and not a
  // default.
  expect(look()).toEqual(before);
});
