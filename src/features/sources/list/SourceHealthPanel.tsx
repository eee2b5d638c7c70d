/*
 * Shows what is known about a source's health, followed by the offers that can act on it. The
 * card's account and synchronisation lines come first, then rows for dead channels, hidden
 * channels and priority, each present only when the card calls for it. The buttons only report to
 * the parent through the callbacks. The severity colours and dot are exported so that the source
 * card can mark its own status in the same way.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { HealthLine, HealthSeverity, SourceHealthCard } from '@/core/library';
import { Button, radius, semantic, space, T } from '@/ui';

/**
 * Typed as a full record, so a severity added to the type won't compile until it has a colour
 * here.
 */
export const SEVERITY_COLORS: Record<HealthSeverity, string> = {
  ok: semantic.ok,
  warn: semantic.warn,
  bad: semantic.live,
};

export type HealthActions = {
  onMove: (direction: 'up' | 'down') => void;
  onHideDead: () => void;
  onShowHidden: () => void;
};

type SourceHealthPanelProps = HealthActions & { card: SourceHealthCard; busy: boolean };

export function SourceHealthPanel({ card, busy, onMove, onHideDead, onShowHidden }: SourceHealthPanelProps) {
  const { name, account, lastSync, dead, hiddenCount, rank, canMoveUp, canMoveDown } = card;
  // Account lines are undefined when the source has no account. The render skips lines that are
  // missing, so the order here is the order on screen.
  const lines = [account?.subscription, account?.connections, account?.status, lastSync];

  // The hidden count picks its own wording: 1 gives « 1 chaîne masquée », 3 gives « 3 chaînes
  // masquées », and 0 drops the row. The priority row appears when at least one direction is
  // possible, with the impossible one disabled: a card that can only go down still shows both
  // buttons, « Monter » greyed out.
  return (
    <View style={styles.panel}>
      {lines.map((line) => line && <Line key={line.text} {...line} />)}
      {dead && (
        <Offer text={dead.text}>
          <Button
            small
            variant="line"
            label="Les masquer"
            accessibilityHint="Retire ces chaînes de vos listes. Vous pourrez les réafficher."
            disabled={busy}
            onPress={() => onHideDead()}
          />
        </Offer>
      )}
      {hiddenCount > 0 && (
        <Offer text={hiddenCount > 1 ? `${hiddenCount} chaînes masquées` : '1 chaîne masquée'}>
          <Button small variant="text" label="Tout réafficher" hitSlop={8} onPress={() => onShowHidden()} />
        </Offer>
      )}
      {(canMoveUp || canMoveDown) && (
        <Offer text={`Priorité ${rank}`}>
          <Button
            small
            variant="line"
            icon="up"
            label="Monter"
            aria-label={`Monter ${name}`}
            disabled={busy || !canMoveUp}
            onPress={() => onMove('up')}
          />
          <Button
            small
            variant="line"
            icon="dn"
            label="Descendre"
            aria-label={`Descendre ${name}`}
            disabled={busy || !canMoveDown}
            onPress={() => onMove('down')}
          />
        </Offer>
      )}
    </View>
  );
}

/**
 * The dot carries colour alone, with no accessible label, so it needs text beside it that says the
 * same thing.
 */
export function SeverityDot({ severity }: { severity: HealthSeverity }) {
  return <View style={[styles.dot, { backgroundColor: SEVERITY_COLORS[severity] }]} />;
}

/**
 * The dot and text form one accessible element that is read out as the text.
 */
function Line({ text, severity }: HealthLine) {
  return (
    <View accessible accessibilityLabel={text} style={styles.line}>
      <View style={styles.marker}>
        <SeverityDot severity={severity} />
      </View>
      <T variant="meta" muted={severity === 'ok'} style={styles.lineText}>
        {text}
      </T>
    </View>
  );
}

function Offer({ text, children }: { text: string; children: ReactNode }) {
  return (
    <View style={styles.offer}>
      <T variant="meta" muted style={styles.offerText}>
        {text}
      </T>
      <View style={styles.buttons}>{children}</View>
    </View>
  );
}

/**
 * The dot's box and the text share this height, which keeps them aligned: an 8-high dot centred in
 * 18 has 5 above and 5 below, level with the first line of text.
 */
const LINE_HEIGHT = 18;

const styles = StyleSheet.create({
  panel: { gap: 6 },
  line: { flexDirection: 'row', gap: space.s2 },
  // Level with the first of several lines.
  marker: { height: LINE_HEIGHT, justifyContent: 'center' },
  lineText: { flex: 1, lineHeight: LINE_HEIGHT },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
  offer: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s2, marginTop: space.s1 },
  offerText: { flexGrow: 1, flexBasis: 60 },
  buttons: { flexDirection: 'row', gap: space.s2 },
});
