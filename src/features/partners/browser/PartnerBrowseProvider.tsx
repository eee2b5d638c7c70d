/*
 * Holds which partner service is open and shares it, with the actions that change it, through a
 * context. The provider draws no browser itself: consumers read `current` and `reloadKey` from
 * `usePartnerBrowse`.
 */
import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { type PartnerService, partnerById } from '@/features/partners/partner-services';
import { door } from '@/state';

type Opened = {
  current: PartnerService | null;
  /** Incremented at each opening and each reload, which both restart the service. */
  reloadKey: number;
};

export type PartnerBrowse = Opened & { open(id: string): void; close(): void; reload(): void };

const BrowseContext = createContext<PartnerBrowse | null>(null);

export function PartnerBrowseProvider({ children }: { children: ReactNode }) {
  const [opened, setOpened] = useState<Opened>({ current: null, reloadKey: 0 });
  // Built once, so the actions keep their identity and the effect below does not subscribe again
  // at each render.
  const [actions] = useState(() => ({
    open(id: string) {
      const current = partnerById(id);
      // An unknown id changes nothing. Opening the same service again still raises the key, for
      // instance from 3 to 4.
      if (current) setOpened(({ reloadKey }) => ({ current, reloadKey: reloadKey + 1 }));
    },
    // Returning `last` itself when nothing is open spares the consumers a render.
    close: () => setOpened((last) => (last.current ? { ...last, current: null } : last)),
    reload: () => setOpened((last) => ({ ...last, reloadKey: last.reloadKey + 1 })),
  }));

  // What a link or a notification opens would otherwise be hidden under the browser.
  useEffect(() => door.onEnter(actions.close), [actions]);

  return <BrowseContext value={{ ...opened, ...actions }}>{children}</BrowseContext>;
}

export function usePartnerBrowse(): PartnerBrowse {
  const browse = useContext(BrowseContext);
  if (!browse) throw new Error('usePartnerBrowse outside PartnerBrowseProvider');
  return browse;
}
