import { expect, jest, test } from '@jest/globals';
import { render, screen } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';
import { Button, Field, LayerProvider, LayoutProvider, Sheet, ToastProvider, useToast } from '@/ui';
import { press } from './support/phone';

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
  expect(pill?.props['aria-live']).toBe('off');
  await screen.rerender(renderKit(true));
  expect(announce.mock.calls).toEqual([['Film gardé'], ['Ce nom est pris.'], ['Trier les films']]);
  expect(screen.getByText('Ce nom est pris.', { includeHiddenElements: true }).props['aria-live']).toBe(
    'off',
  );
});
