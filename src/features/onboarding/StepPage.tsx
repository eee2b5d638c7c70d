import { type ComponentRef, type ReactNode, useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { curve, timeTo, useMotion, usePresence, useScreenLayout } from '@/ui';
import { CardFrame } from './CardFrame';
import { focusStep } from './step-focus';

const DOUBLE_TAP_MS = 300;

type StepPageProps = {
  isShown: boolean;
  welcome?: boolean;
  /** Keeps what was typed while another step shows. */
  staysMounted?: boolean;
  children: ReactNode;
};

/** The card of one step, which rises into place when it is shown. */
export function StepPage({ isShown, welcome = false, staysMounted = false, children }: StepPageProps) {
  const { compact } = useScreenLayout();
  const { enterDuration, enterOffset } = useMotion();
  const page = useRef<ComponentRef<typeof View>>(null);
  const entered = useSharedValue(0);
  // The second half of a double tap would land on whatever took the button's place, such as a language.
  const wasJustHidden = usePresence(!isShown, DOUBLE_TAP_MS);

  useEffect(() => {
    entered.set(isShown ? timeTo(1, enterDuration, curve.enter) : 0);
  }, [isShown, enterDuration, entered]);

  useEffect(() => {
    if (isShown) focusStep(page.current);
  }, [isShown]);

  const entering = useAnimatedStyle(() => ({
    opacity: entered.get(),
    transform: [{ translateY: enterOffset * (1 - entered.get()) }],
  }));

  return (
    <Animated.View ref={page} style={[styles.page, !isShown && styles.hidden, entering]}>
      {(isShown || staysMounted) && (
        <CardFrame glassy={!compact && !welcome} welcome={welcome}>
          {children}
        </CardFrame>
      )}
      {wasJustHidden && <View collapsable={false} style={StyleSheet.absoluteFill} />}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  page: { alignSelf: 'stretch', alignItems: 'center' },
  hidden: { display: 'none' },
});
