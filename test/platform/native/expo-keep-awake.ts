/** The module lives as long as the process. Its window doesn't: each new one lets the screen turn off. */
export const phone: { window: { isScreenKeptOn: boolean } | null } = { window: null };

const tags = new Set<string>();

export async function activateKeepAwakeAsync(tag: string) {
  const window = currentWindow();
  if (tags.size === 0) window.isScreenKeptOn = true;
  tags.add(tag);
}

export async function deactivateKeepAwake(tag: string) {
  const window = currentWindow();
  if (tags.size === 1 && tags.has(tag)) window.isScreenKeptOn = false;
  tags.delete(tag);
}

function currentWindow() {
  if (!phone.window) throw new Error('The current activity is no longer available');
  return phone.window;
}
