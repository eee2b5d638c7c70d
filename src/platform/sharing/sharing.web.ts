/*
 * Shares text through the browser's share sheet, or copies it where there is none, and hands over
 * files as downloads.
 */
import type { Sharing } from './sharing.types';

const DOWNLOAD_START_MS = 60_000;

export const sharing: Sharing = {
  async shareText(text, title) {
    if (!navigator.share) return navigator.clipboard.writeText(text).then(() => 'copied');
    try {
      await navigator.share({ text, title });
      return 'shared';
    } catch (error) {
      // Closing the sheet rejects with this error, which is an answer and not a failure.
      if (error instanceof DOMException && error.name === 'AbortError') return 'cancelled';
      throw error;
    }
  },
  canShareFiles: async () => true,
  async shareFile({ name, type, content }) {
    const href = URL.createObjectURL(new Blob([content], { type }));
    Object.assign(document.createElement('a'), { href, download: name }).click();
    // The download may still be reading the blob after the click, so its URL is not revoked at
    // once.
    setTimeout(() => URL.revokeObjectURL(href), DOWNLOAD_START_MS);
  },
  removeLeftovers() {},
};
