/*
 * Bundles one app module in memory and evaluates it as text in the page, so the page must already
 * be on the app's origin.
 */
import { build } from 'esbuild';
import type { Page } from 'playwright-core';

/** Runs the app's own secret store in the page. */
export async function storeSecret(page: Page, key: string, value: string): Promise<void> {
  const { outputFiles } = await build({
    entryPoints: ['src/platform/secrets/secret-store.web.ts'],
    bundle: true,
    write: false,
    globalName: 'secrets',
  });
  // JSON quoting makes both values valid script literals.
  const store = `secrets.createSecretStore().set(${JSON.stringify(key)}, ${JSON.stringify(value)})`;
  await page.evaluate(`(() => { ${outputFiles[0]?.text}; return ${store}; })()`);
}
