import { startWorld, type World, type WorldOptions } from '@test/stand-ins';
import { button } from './locators';
import { goToSourceForm } from './onboarding';
import { openPhone, type Phone, type PhoneOptions } from './phone';

const IMPORT_TIMEOUT_MS = 120_000;

export type SampleOptions = Pick<PhoneOptions, 'root' | 'path' | 'browser'> &
  Pick<WorldOptions, 'provider'> & {
    size?: { width: number; height: number };
    /** Brings the cloud service along, as `npm start` does. */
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
    browser: { ...(size && { viewport: size }), ...options.browser },
    devAccount: world.account,
    cloud: hasCloud ? world.cloud.endpoint : undefined,
    leads: world.leads,
  });
  opened.defer(phone.close);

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
