import { useEffect, useEffectEvent, useState } from 'react';
import { systemClock, systemTimers } from '@/core/base';
import { pickNextScene, SALON_ROTATE_MS, SALON_START, type SalonRotation } from '@/core/notices';
import type { Scene } from './useSalonScenes';

type Turn = { scene: Scene | null; state: SalonRotation };

/** The scene to show, as the latest list has it: a new score needn't wait for the next turn. */
export function useSalonRotation(scenes: readonly Scene[] | undefined): Scene | null {
  const [{ scene, state }, setTurn] = useState<Turn>({ scene: null, state: SALON_START });

  const advance = useEffectEvent(() => {
    if (scenes) setTurn(pickNextScene(scenes, state, systemClock()) ?? { scene: null, state });
  });
  useEffect(() => systemTimers.every(SALON_ROTATE_MS, () => advance()), []);
  useEffect(() => {
    if (!scene && scenes?.length) advance();
  }, [scene, scenes]);

  return scenes?.find(({ id }) => id === scene?.id) ?? scene;
}
