/*
 * Mixes two sources of ambient colour, a claim held by a mounted component and a tint kept outside
 * React, and passes the result down by context. An emitter tells the provider when the tint
 * changes, so code outside any component can set it. The setter has a context of its own, so that
 * making a claim doesn't subscribe a component to the mixed colours.
 */
import {
  createContext,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
  useContext,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
  useSyncExternalStore,
} from 'react';
import { Emitter } from '@/core/base';
import { AMBIENT_DEFAULT, ambientKey, mixAmbient } from '@/ui/color/ambient';
import type { Rgb } from '@/ui/color/rgb';

type Colours = readonly Rgb[];

/** Its identity tells whose claim it is. */
type Claim = { colours: Colours };

const ColoursContext = createContext(AMBIENT_DEFAULT);
/**
 * Null stands for no provider above, in which case `useAmbient` does nothing.
 */
const ClaimContext = createContext<Dispatch<SetStateAction<Claim | null>> | null>(null);

const tintChanges = new Emitter();
let tint: Colours | null = null;

/**
 * Compares by identity, so a new array of equal colours still emits. The tint is stored before the
 * emit because listeners read it back.
 */
export function setAmbientTint(colours: Colours | null): void {
  if (colours === tint) return;
  tint = colours;
  tintChanges.emit();
}

export function AmbientProvider({ children }: { children: ReactNode }) {
  const [claim, setClaim] = useState<Claim | null>(null);
  const currentTint = useSyncExternalStore(subscribeToTint, () => tint);
  const colours = useMemo(() => mixAmbient(claim?.colours ?? null, currentTint), [claim, currentTint]);
  return (
    <ClaimContext value={setClaim}>
      <ColoursContext value={colours}>{children}</ColoursContext>
    </ClaimContext>
  );
}

/** Lights the backdrop in these colours while the caller is mounted. The newest claim wins. */
export function useAmbient(colours: Colours | null): void {
  const setClaim = useContext(ClaimContext);
  const key = ambientKey(colours ?? []);
  // Callers may pass a new array on each render. The effect therefore depends on the key alone and
  // reads the latest colours through this event.
  const createClaim = useEffectEvent((): Claim => ({ colours: colours ?? [] }));

  useEffect(() => {
    if (!setClaim || key === '') return;
    const own = createClaim();
    setClaim(own);
    // Gives up the claim only if it is still the caller's. When B has replaced A, A's unmount
    // changes nothing; when B leaves, the claim becomes null and A's doesn't return.
    return () => setClaim((held) => (held === own ? null : held));
  }, [setClaim, key]);
}

export function useAmbientColours(): Colours {
  return useContext(ColoursContext);
}

function subscribeToTint(listener: () => void): () => void {
  return tintChanges.subscribe(listener);
}
