/*
 * Sets the page's clock to a feast day, opens the settings and checks which decoration appears.
 * The first test takes it away in two steps, the second gets it by changing the region. Each opens
 * its own phone, because the clock and the preferences stay changed.
 */
import { expect, onTestFinished, test } from 'vitest';
import { toneAmbient } from '@/ui/color/ambient';
import { openSample } from './support';
import { button } from './support/locators';

/**
 * Noon with a fixed offset is 11:00 UTC, which is still 31 October anywhere from UTC-11 to UTC+12.
 */
const HALLOWEEN = new Date('2030-10-31T12:00:00+01:00');
const CANADA_DAY = new Date('2030-07-01T12:00:00+02:00');
const PUMPKIN_TINT = toneAmbient({ r: 176, g: 72, b: 12 });

test('Halloween brings a tint and glyphs; reduced motion takes the glyphs, and the switch takes both', async () => {
  const phone = await openSample();
  onTestFinished(() => phone.close());
  const { page } = phone;
  const glyphs = page.getByTestId('season-particles');
  const { r, g, b } = PUMPKIN_TINT;
  // The tint is found by its colour in an inline gradient. The comma after the blue value means
  // that an opacity has to follow.
  const tint = page.locator(`[style*="radial-gradient"][style*="(${r}, ${g}, ${b},"]`);
  await page.clock.setSystemTime(HALLOWEEN);
  await phone.goto('/settings');
  await glyphs.getByText('🎃').first().waitFor({ state: 'attached' });
  await tint.waitFor();

  await page.emulateMedia({ reducedMotion: 'reduce' });
  await glyphs.waitFor({ state: 'detached' });
  // Reduced motion takes only what moves, so the still tint has to remain.
  expect(await tint.count()).toBe(1);
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await glyphs.waitFor();

  await page.getByRole('switch', { name: 'Thèmes de saison' }).click();
  await glyphs.waitFor({ state: 'detached' });
  await tint.waitFor({ state: 'detached' });
  expect(phone.errors).toEqual([]);
});

test('the feasts follow the region that the user chooses', async () => {
  const phone = await openSample();
  onTestFinished(() => phone.close());
  const { page } = phone;
  await page.clock.setSystemTime(CANADA_DAY);
  await phone.goto('/settings');
  await button(page, 'Changer ma région').click();
  await button(page, 'Canada · autres provinces').click();
  await page.getByTestId('season-particles').getByText('🍁').first().waitFor({ state: 'attached' });
  expect(phone.errors).toEqual([]);
});
