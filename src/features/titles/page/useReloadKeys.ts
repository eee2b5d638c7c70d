import { usePlayerPresentation, useReturnCount, useVodLanguagesVersion } from '@/state';

/** What changes a title's page without a `refresh`: languages just learnt, and how far it was watched. */
export function useReloadKeys(): unknown[] {
  return [useVodLanguagesVersion(), useReturnCount(), usePlayerPresentation() === 'mini'];
}
