/*
 * Shows a titled modal panel over the window while `visible` is true. Once that turns false,
 * `usePresence` keeps it mounted for the exit, which `SheetFrame` animates, and then the sheet
 * renders nothing. The owner holds the state: `onClose` only asks, and the sheet stays until
 * `visible` changes.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { usePresence } from '@/ui/motion/usePresence';
import { Text } from '@/ui/text/Text';
import { displayBold } from '@/ui/text/text-styles';
import { colors } from '@/ui/tokens/colors';
import { EXIT_PRESENCE_MS } from '@/ui/tokens/motion';
import { useDismissal } from './dismissal';
import { Layer } from './Layer';
import { SheetFrame } from './SheetFrame';
import { useBackPress } from './useBackPress';

export type SheetProps = {
  visible: boolean;
  /**
   * Also names the dialog for screen readers, and is announced when the sheet opens.
   */
  title: string;
  sub?: string;
  onClose: () => void;
  /**
   * Stay in sight below the scrolling content, or scroll with it when too little height is left.
   */
  actions?: ReactNode;
  children?: ReactNode;
};

export function Sheet({ visible, title, sub, onClose, actions, children }: SheetProps) {
  const isPresent = usePresence(visible, EXIT_PRESENCE_MS);
  // Both follow `visible`, not `isPresent`, so they learn of the closing at once and not after the
  // exit.
  useBackPress(visible, onClose);
  useDismissal(visible, onClose);
  // Must come after the hooks, which have to run in the same order on every render.
  if (!isPresent) return null;

  return (
    <Layer isModal>
      <SheetFrame visible={visible} label={title} onClose={onClose} actions={actions}>
        <Text role="heading" style={[styles.title, !sub && Boolean(children) && styles.titleOverContent]}>
          {title}
        </Text>
        {sub ? <Text style={styles.sub}>{sub}</Text> : null}
        {children}
      </SheetFrame>
    </Layer>
  );
}

const styles = StyleSheet.create({
  title: {
    ...displayBold,
    fontSize: 26,
    lineHeight: 32,
    letterSpacing: -0.39,
    color: colors.fg,
  },
  titleOverContent: { marginBottom: 14 },
  sub: { marginTop: 4, marginBottom: 18, fontSize: 14, lineHeight: 20, color: colors.muted },
});
