import { createContext, type ReactNode, useContext, useState } from 'react';
import { View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useIsCovered } from '@/state';
import { useReducedMotion, useScreenReader } from '@/ui';
import { HeroDots } from './HeroDots';
import { FADE_MS, type RotationInput, useRotation } from './useRotation';

const FADE = { transitionProperty: 'opacity', transitionDuration: FADE_MS } as const;

const PagerContext = createContext<ReactNode>(null);

type RotatingHeroProps = Pick<RotationInput, 'count' | 'index' | 'onIndex'> & {
  children: (index: number) => ReactNode;
};

export function RotatingHero({ children, ...position }: RotatingHeroProps) {
  const { count } = position;
  const [isHovered, setHovered] = useState(false);
  const [hasFocus, setFocus] = useState(false);
  const isCovered = useIsCovered();
  // The buttons would soon belong to another title than the one that was read out.
  const hasScreenReader = useScreenReader();
  const { shown, isFadingOut, isTouched, goTo, onTouchStart, onTouchEnd } = useRotation({
    ...position,
    isHeld: isHovered || hasFocus || isCovered || hasScreenReader,
    isMotionReduced: useReducedMotion(),
  });
  if (count === 0) return null;

  return (
    <View
      onTouchStart={onTouchStart}
      onTouchEnd={onTouchEnd}
      onTouchCancel={onTouchEnd}
      onPointerEnter={() => setHovered(true)}
      onPointerLeave={() => setHovered(false)}
      // A browser also focuses the button that a finger taps, which would pause the hero for good.
      onFocus={() => setFocus(!isTouched)}
      onBlur={() => setFocus(false)}
    >
      <PagerContext value={count > 1 ? <HeroDots count={count} shown={shown} onPick={goTo} /> : null}>
        <Animated.View style={[FADE, { opacity: isFadingOut ? 0 : 1 }]}>{children(shown)}</Animated.View>
      </PagerContext>
    </View>
  );
}

/**
 * The dots of the enclosing rotating hero, for its panel to place. Null outside one, or with a single slide.
 */
export function useHeroPager(): ReactNode {
  return useContext(PagerContext);
}
