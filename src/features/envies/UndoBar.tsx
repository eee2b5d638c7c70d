/*
 * Floats a message with an Annuler button above the bottom of the page, and asks to be dismissed
 * after six seconds. It never hides itself: the owner has to set the message back to null, on undo
 * as well as on dismissal.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { systemTimers } from '@/core/base';
import {
  colors,
  elevation,
  PressTarget,
  radius,
  space,
  T,
  useContentInsets,
  useLiveRegion,
  useSafeInsets,
} from '@/ui';

const UNDO_MS = 6000;
const CLEARANCE = 84;

type UndoBarProps = { message: string | null; onUndo: () => void; onDismiss: () => void };

export function UndoBar({ message, onUndo, onDismiss }: UndoBarProps) {
  // The page's own inset grows when the now-playing bar sits on the dock.
  const bottom = Math.max(useSafeInsets().bottom + CLEARANCE, useContentInsets().bottom);
  // Lets the timer call the latest onDismiss without depending on it. As a dependency, a callback
  // created inline would restart the six seconds at every render of the parent.
  const dismiss = useEffectEvent(onDismiss);
  // What the timer returns serves as the effect's cleanup, so a new message cancels the old
  // countdown and gets its full time.
  useEffect(() => (message ? systemTimers.after(UNDO_MS, () => dismiss()) : undefined), [message]);
  const live = useLiveRegion(message);
  if (!message) return null;

  return (
    <View style={[styles.place, { bottom }]}>
      <View role="alert" aria-live={live} style={styles.bar}>
        <T variant="meta" color={colors.bg} numberOfLines={2} style={styles.message}>
          {message}
        </T>
        <PressTarget role="button" aria-label="Annuler" style={styles.button} onPress={() => onUndo()}>
          <T variant="ui" color={colors.bg} style={styles.undo}>
            Annuler
          </T>
        </PressTarget>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    left: space.s4,
    right: space.s4,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    maxWidth: '100%',
    paddingLeft: 20,
    borderRadius: radius.pill,
    backgroundColor: colors.fg,
    boxShadow: elevation.float,
  },
  message: { flexShrink: 1, fontSize: 14 },
  button: { justifyContent: 'center', minHeight: 48, paddingHorizontal: 20 },
  undo: { textDecorationLine: 'underline' },
});
