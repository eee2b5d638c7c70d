import { type ReactNode, useEffect } from 'react';
import { AccessibilityInfo, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated';
import { useScreenLayout } from '@/ui/layout/ScreenLayout';
import { useKeyboardInset } from '@/ui/layout/useKeyboardInset';
import { useSafeInsets } from '@/ui/layout/useSafeInsets';
import { curve, springTo, timeTo } from '@/ui/motion/curves';
import { useMotion } from '@/ui/motion/useMotion';
import { frosted, gradient, litBorder } from '@/ui/surfaces/paint';
import { colors } from '@/ui/tokens/colors';
import { elevation, glass } from '@/ui/tokens/materials';
import { shape } from '@/ui/tokens/metrics';
import { duration, EXIT_PRESENCE_MS, spring, travel } from '@/ui/tokens/motion';
import { useIsLow } from './useIsLow';

type SheetFrameProps = {
  visible: boolean;
  label: string;
  onClose: () => void;
  actions?: ReactNode;
  children: ReactNode;
};

const MAX_HEIGHT_SHARE = 0.88;
const MAX_RISE = 420;
const PADDING = 22;
const CENTRED_SHRINK = 0.04;
const ACTIONS_GAP = 18;
/** With a keyboard in landscape, actions that stay in place would leave the fields no room. */
const MIN_HEIGHT_FOR_FIXED_ACTIONS = 340;

/** The panel extends this far below the window, so that the spring's overshoot never shows a gap under it. */
const SKIRT = 40;

/** The scrim and the moving panel of a sheet. Long content scrolls above the actions, which stay in sight. */
export function SheetFrame({ visible, label, onClose, actions, children }: SheetFrameProps) {
  const { touch, height } = useScreenLayout();
  const isLow = useIsLow();
  const safe = useSafeInsets();
  const keyboardInset = useKeyboardInset();
  const { scrim, panel } = useSheetMotion(visible);
  // The browser announces the dialog that gets the focus; Android says nothing of a view that appears.
  useEffect(() => {
    if (visible) AccessibilityInfo.announceForAccessibility(label);
  }, [visible, label]);

  // The panel grows under the keyboard, which shrinks its scroll area: Android then shows the focused field.
  const docked = {
    maxHeight: height * MAX_HEIGHT_SHARE + SKIRT,
    paddingBottom: SKIRT + keyboardInset,
    paddingLeft: safe.left,
    paddingRight: safe.right,
  };
  // Inside what it ends, so that long content without actions runs to the window's edge.
  const foot = PADDING + (touch && keyboardInset === 0 ? safe.bottom + (isLow ? 0 : PADDING) : 0);
  const hasFixedActions = Boolean(actions) && height - keyboardInset >= MIN_HEIGHT_FOR_FIXED_ACTIONS;

  return (
    <View style={[styles.window, !touch && styles.centredWindow]}>
      <Animated.View style={[styles.scrim, scrim]} />
      <Pressable
        role="button"
        aria-label="Fermer"
        onPress={() => onClose()}
        style={StyleSheet.absoluteFill}
      />
      <Animated.View
        role="dialog"
        aria-modal
        aria-label={label}
        tabIndex={-1}
        style={[
          styles.panel,
          touch ? [styles.docked, docked] : styles.centred,
          !visible && styles.leaving,
          panel,
        ]}
      >
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={{ padding: PADDING, paddingBottom: hasFixedActions ? ACTIONS_GAP : foot }}
        >
          {children}
          {actions && !hasFixedActions ? (
            <View style={[styles.actions, styles.lastActions]}>{actions}</View>
          ) : null}
        </ScrollView>
        {hasFixedActions && (
          <View style={[styles.actions, { paddingHorizontal: PADDING, paddingBottom: foot }]}>
            <View style={styles.fade} />
            {actions}
          </View>
        )}
      </Animated.View>
    </View>
  );
}

function useSheetMotion(visible: boolean) {
  const { touch, height } = useScreenLayout();
  const springs = useMotion().sheet === 'spring';
  const open = useSharedValue(0);

  useEffect(() => {
    if (!visible) open.set(timeTo(0, EXIT_PRESENCE_MS, curve.exit));
    else open.set(springs ? springTo(1, spring.sheet) : timeTo(1, duration.fast, curve.standard));
  }, [visible, springs, open]);

  const fullTravel = touch ? Math.min(height * 0.5, MAX_RISE) : travel.sheetDrop;
  const distance = springs ? fullTravel : 0;
  const shrink = springs && !touch ? CENTRED_SHRINK : 0;

  const scrim = useAnimatedStyle(() => ({ opacity: Math.min(1, open.get()) }));
  const panel = useAnimatedStyle(() => ({
    opacity: Math.min(1, open.get() * (touch ? 3 : 1)),
    transform: [
      { translateY: distance * (1 - open.get()) },
      { scale: 1 - shrink * (1 - Math.min(1, open.get())) },
    ],
  }));
  return { scrim, panel };
}

const GROUND = 'rgba(16, 20, 27, 0.94)';

const styles = StyleSheet.create({
  window: { flex: 1, justifyContent: 'flex-end' },
  centredWindow: { justifyContent: 'center', alignItems: 'center', padding: 20 },
  scrim: { ...StyleSheet.absoluteFill, backgroundColor: colors.scrim, pointerEvents: 'none' },
  panel: {
    ...frosted(glass.thick),
    ...litBorder(glass.thick),
    overflow: 'hidden',
    backgroundColor: GROUND,
    boxShadow: elevation.float,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  docked: { marginBottom: -SKIRT, borderTopLeftRadius: shape.window, borderTopRightRadius: shape.window },
  centred: { width: 520, maxWidth: '100%', maxHeight: '88%', borderRadius: shape.window },
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'center',
    gap: 10,
  },
  lastActions: { marginTop: ACTIONS_GAP },
  // Over the end of what scrolls, which would otherwise stop on a cut.
  fade: {
    position: 'absolute',
    top: -ACTIONS_GAP,
    left: 0,
    right: 0,
    height: ACTIONS_GAP,
    pointerEvents: 'none',
    ...gradient(`linear-gradient(to top, ${GROUND}, rgba(16, 20, 27, 0))`),
  },
  // A second tap on a leaving sheet would run its action twice.
  leaving: { pointerEvents: 'none' },
});
