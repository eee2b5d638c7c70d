/*
 * Shows what the device can play, how much the library holds and, on request, the recent technical
 * log. Diagnostic gathers the facts and leaves their wording to `diagnosticRows`. TechnicalLog
 * keeps its own state, so showing or hiding the log does not render the rows again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useApp, useScreenData } from '@/state';
import { Button, colors, radius, space, T, TEXT_BUTTON_INSET } from '@/ui';
import { diagnosticRows, logLine } from './diagnostic-rows';

const SHOWN_RECORDS = 40;

export function Diagnostic() {
  const { engine, formFactor } = useApp().platform;
  // The initialiser function makes the engine answer once per mount instead of at each render.
  const [capabilities] = useState(() => engine.capabilities());
  // The defaults here and below let the rows render before the library answers, so both counts
  // read as zero until then.
  const { data: sources = [] } = useScreenData(({ library }) => library.sources(), [], {
    keepWhenLocked: true,
  });
  const { data: channels = 0 } = useScreenData(({ library }) => library.countLive('all'), [], {
    keepWhenLocked: true,
  });

  // A row's label is also its key, so two rows must not share one.
  return (
    <View style={styles.panel}>
      {diagnosticRows({ ...capabilities, formFactor, sources: sources.length, channels }).map(
        ([label, value]) => (
          <View key={label} style={styles.line}>
            <T variant="meta" muted style={styles.label}>
              {label}
            </T>
            <T variant="mono" selectable style={styles.value}>
              {value}
            </T>
          </View>
        ),
      )}
      <TechnicalLog />
    </View>
  );
}

function TechnicalLog() {
  const { platform } = useApp();
  // Newest first; null while hidden.
  const [lines, setLines] = useState<string[] | null>(null);
  // Showing the log takes a snapshot: the last 40 records are cut off first, then reversed. Later
  // records appear only after hiding and showing it again. An empty log gives an empty array,
  // which still counts as shown, so the panel opens with its "no event" text.
  const toggle = () => setLines(lines ? null : platform.logs().slice(-SHOWN_RECORDS).reverse().map(logLine));

  return (
    <>
      <View style={styles.logHead}>
        <T variant="smallMeta" muted style={styles.logTitle}>
          Journal technique, pour l’assistance (adresses masquées)
        </T>
        <Button
          small
          variant="text"
          label={lines ? 'Masquer' : 'Afficher le journal technique'}
          aria-expanded={lines !== null}
          hitSlop={8}
          style={styles.logToggle}
          onPress={toggle}
        />
      </View>
      {lines && (
        <View style={styles.log}>
          <T variant="mono" selectable style={styles.records}>
            {lines.join('\n') || 'Aucun événement.'}
          </T>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.s2, padding: space.s4 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s3 },
  label: { flexShrink: 1 },
  value: { flexShrink: 1, textAlign: 'right' },
  logHead: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.s4,
    marginTop: space.s2,
  },
  logTitle: { flexGrow: 1, flexShrink: 1 },
  logToggle: { marginHorizontal: -TEXT_BUTTON_INSET },
  log: {
    maxHeight: 260,
    overflow: 'hidden',
    padding: space.s3,
    borderRadius: radius.md,
    backgroundColor: colors.bg,
  },
  records: { flexShrink: 0, fontSize: 11, lineHeight: 16 },
});
