import type { SalonScene } from './salon-scene';

export const SALON_ROTATE_MS = 8000;

const UNSEEN_SCORE = 1000;
const WANTED_BONUS = 4;

export type SalonRotation = {
  turn: number;
  /** The turn at which each scene was last shown. */
  shownAt: ReadonlyMap<string, number>;
  lastId: string | null;
};

export const SALON_START: SalonRotation = { turn: 0, shownAt: new Map(), lastId: null };

/** Scenes never shown come first, then the one absent longest; those from an envie come back sooner. */
export function pickNextScene<Scene extends Pick<SalonScene, 'id' | 'wanted' | 'endsAt'>>(
  scenes: readonly Scene[],
  { turn, shownAt, lastId }: SalonRotation,
  now: number,
): { scene: Scene; state: SalonRotation } | null {
  const scoreOf = ({ id, wanted }: Scene) => {
    const lastTurn = shownAt.get(id);
    return (lastTurn === undefined ? UNSEEN_SCORE : turn - lastTurn) + (wanted ? WANTED_BONUS : 0);
  };
  const current = scenes.filter(({ endsAt }) => endsAt === null || endsAt > now);
  const [scene = current[0]] = current
    .filter(({ id }) => id !== lastId)
    .sort((a, b) => scoreOf(b) - scoreOf(a));
  if (!scene) return null;
  return {
    scene,
    state: { turn: turn + 1, shownAt: new Map(shownAt).set(scene.id, turn + 1), lastId: scene.id },
  };
}
