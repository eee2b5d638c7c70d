import { type ReactNode, useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { curve, timeTo, useMotion } from '@/ui';

type StepPageProps = {
  isShown: boolean;
  /** Keeps what was typed while another step shows. */
  staysMounted?: boolean;
  children: ReactNode;
};

/** The column of one step, which rises into place when its turn comes. */
export function StepPage({ isShown, staysMounted = false, children }: StepPageProps) {
  const { enterDuration, enterOffset } = useMotion();
  const entered = useSharedValue(0);

  useEffect(() => {
    entered.set(isShown ? timeTo(1, enterDuration, curve.enter) : 0);
  }, [isShown, enterDuration, entered]);

  const entering = useAnimatedStyle(() => ({
    opacity: entered.get(),
    transform: [{ translateY: enterOffset * (1 - entered.get()) }],
  }));

  return (
    <Animated.View style={[styles.page, !isShown && styles.hidden, entering]}>
      {(isShown || staysMounted) && children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  page: { gap: 18 },
  hidden: { display: 'none' },
});
