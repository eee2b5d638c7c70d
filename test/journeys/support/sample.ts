import { startWorld, type World, type WorldOptions } from '@test/stand-ins';
import { AI_ENDPOINT_SECRET_KEY } from '@/core/device';
import { button } from './locators';
import { goToSourceForm } from './onboarding';
import { openPhone, type Phone, type PhoneOptions } from './phone';
import { storeSecret } from './store-secret';

const IMPORT_TIMEOUT_MS = 120_000;

export type SampleOptions = Pick<PhoneOptions, 'root' | 'path' | 'browser'> &
  Pick<WorldOptions, 'provider'> & {
    size?: { width: number; height: number };
    /** Gives the app the cloud stand-in's address and key, as the settings would. */
    hasCloud?: boolean;
    /** The stand-ins of another phone, which closes them. */
    world?: World;
    /** Arranges the stand-ins before the app first meets them. */
    prepare?: (world: World) => void | Promise<void>;
  };

export type SamplePhone = Phone & { readonly world: World };

/** A phone whose first run is behind it, with the sample account imported. Closing it stops the stand-ins. */
export async function openSample(options: SampleOptions = {}): Promise<SamplePhone> {
  const { root, path = '/', size, hasCloud, provider, prepare } = options;
  await using opened = new AsyncDisposableStack();
  const world = options.world ?? opened.adopt(await startWorld({ provider }), (started) => started.close());
  await prepare?.(world);
  const phone = await openPhone({
    root,
    // A file of the same origin, so that the secret is there before the app first looks for it.
    path: hasCloud ? '/favicon.ico' : '/',
    browser: { ...(size && { viewport: size }), ...options.browser },
    devAccount: world.account,
    leads: world.leads,
  });
  opened.defer(phone.close);

  if (hasCloud) {
    await storeSecret(phone.page, AI_ENDPOINT_SECRET_KEY, JSON.stringify(world.cloud.endpoint));
    await phone.goto('/');
  }
  await passFirstRun(phone);
  await phone.goto(path);
  await phone.settle();

  const kept = opened.move();
  return Object.assign(phone, { world, close: () => kept.disposeAsync() });
}

async function passFirstRun({ page }: Phone): Promise<void> {
  await goToSourceForm(page);
  await page.getByRole('radio', { name: 'Compte', checked: true }).waitFor();
  await button(page, 'Ajouter la source').click();
  await button(page, 'Découvrir Ivro').click({ timeout: IMPORT_TIMEOUT_MS });
  await page.getByRole('tab', { name: 'Accueil', selected: true }).waitFor();
}
