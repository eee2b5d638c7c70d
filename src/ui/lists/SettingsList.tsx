/*
 * Builds the panels of a settings page out of nested pieces. A group puts a title and a hint above
 * its content, a list draws the shared surface and the dividers, and a row lays out its children
 * and becomes a button when it is given an action. The surface is exported apart, and the list's
 * own style spreads it, so cards beside a list change with it.
 */
import { Children, isValidElement, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { isActive, PressTarget } from '@/ui/controls/PressTarget';
import { litBorder } from '@/ui/surfaces/paint';
import { T } from '@/ui/text/T';
import { glass } from '@/ui/tokens/materials';
import { shape, space } from '@/ui/tokens/metrics';

/** The surface of a list, for the cards that stand beside one. */
export const panelLook = {
  // No blur: only the smooth backdrop lies behind it, and a browser would redo it at each frame of a scroll.
  backgroundColor: glass.regular.tint,
  ...litBorder(glass.regular),
  borderRadius: shape.panel,
};

/**
 * An empty title or hint counts as none, and leaves no blank line or margin behind.
 */
export function SettingsGroup({
  title,
  hint,
  children,
}: {
  title?: string;
  hint?: string;
  children?: ReactNode;
}) {
  return (
    <View style={styles.group}>
      {title ? (
        <T variant="sectionTitle" role="heading" style={styles.groupTitle}>
          {title}
        </T>
      ) : null}
      {hint ? (
        <T variant="meta" muted style={styles.groupHint}>
          {hint}
        </T>
      ) : null}
      {children}
    </View>
  );
}

export function List({ children, footer }: { children?: ReactNode; footer?: ReactNode }) {
  // toArray drops null, undefined and booleans, so a row left out by a condition gets no empty
  // wrapper or divider. It also gives each element a key. A fragment still counts as one row.
  const rows = Children.toArray(children);
  // The divider belongs to the row above it. Three rows without a footer have two, under the first
  // and the second; a footer adds one under the third.
  return (
    <View style={styles.list}>
      {rows.map((row, index) => (
        <View
          key={isValidElement(row) ? row.key : index}
          style={(index < rows.length - 1 || Boolean(footer)) && styles.divided}
        >
          {row}
        </View>
      ))}
      {footer}
    </View>
  );
}

/**
 * The label and expanded reach a screen reader only together with onPress; a plain row ignores
 * them.
 */
type RowProps = { children: ReactNode; onPress?: () => void; label?: string; expanded?: boolean };

/**
 * Without an action the row is a plain view, which leaves the press to a control inside it, such
 * as the switch of a SwitchRow. With one, the action is called without the press event.
 */
export function Row({ children, onPress, label, expanded }: RowProps) {
  if (!onPress) return <View style={styles.row}>{children}</View>;
  return (
    <PressTarget
      role="button"
      aria-label={label}
      aria-expanded={expanded}
      onPress={() => onPress()}
      style={(state) => [styles.row, isActive(state) && styles.activeRow]}
    >
      {children}
    </PressTarget>
  );
}

/**
 * Takes the width that the icon and the control leave. The zero minimum width lets a long title
 * shrink into it instead of pushing the control out.
 */
export function RowBody({ title, hint }: { title: string; hint?: string }) {
  return (
    <View style={styles.body}>
      <T variant="ui">{title}</T>
      {hint ? (
        <T variant="smallMeta" muted style={styles.hint}>
          {hint}
        </T>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { width: '100%', marginBottom: 30 },
  groupTitle: { marginBottom: space.s2 },
  groupHint: { marginBottom: space.s3, lineHeight: 18 },
  list: { ...panelLook, width: '100%', overflow: 'hidden' },
  divided: { borderBottomWidth: 1, borderBottomColor: 'rgba(255, 255, 255, 0.07)' },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    width: '100%',
    minHeight: 54,
    paddingVertical: 10,
    paddingHorizontal: space.s4,
    // The list clips its rows, and would clip a focus ring drawn around one.
    outlineOffset: -2,
  },
  activeRow: { backgroundColor: 'rgba(255, 255, 255, 0.06)' },
  body: { flex: 1, minWidth: 0, gap: 1 },
  hint: { lineHeight: 17 },
});
