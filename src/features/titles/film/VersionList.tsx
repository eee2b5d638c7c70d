/*
 * Lists the versions of a film, each with its description and either a button to choose it or a
 * note that it is unavailable. The list plays nothing itself: it hands the variant id to its
 * caller, which lets the film page use it both inline and in a sheet.
 */
import { StyleSheet, View } from 'react-native';
import type { VersionRow } from '@/core/vod';
import { QBadge } from '@/features/titles/page/badges';
import { Button, List, Row, semantic, T, Text } from '@/ui';
import { versionLines } from './film-copy';

type VersionListProps = { rows: readonly VersionRow[]; onChoose: (variantId: string) => void };

export function VersionList({ rows, onChoose }: VersionListProps) {
  // Counts distinct source names over the whole list, since one row can't tell. Three rows from
  // two sources give true, and three rows from a single source give false. The row texts are
  // worded with this in mind.
  const hasSeveralSources = new Set(rows.map(({ sourceName }) => sourceName)).size > 1;
  return (
    <List>
      {rows.map((row) => (
        <Row key={row.variantId}>
          <VersionTexts row={row} hasSeveralSources={hasSeveralSources} />
          {row.stable ? (
            <Button small variant="line" label="Choisir" onPress={() => onChoose(row.variantId)} />
          ) : (
            <T variant="meta" muted>
              Indisponible
            </T>
          )}
        </Row>
      ))}
    </List>
  );
}

/**
 * The title line carries the badge and the recommendation; the detail and track lines appear only
 * when they have text, so a version with little information takes less height.
 */
function VersionTexts({ row, hasSeveralSources }: { row: VersionRow; hasSeveralSources: boolean }) {
  const { title, badge, detail } = versionLines(row, hasSeveralSources);
  return (
    <View style={styles.texts}>
      <View style={styles.lead}>
        <T variant="ui">{title}</T>
        {badge && <QBadge label={badge} />}
        {row.recommended && <Text style={styles.recommended}>Recommandée</Text>}
      </View>
      {detail ? (
        <T variant="smallMeta" muted numberOfLines={1}>
          {detail}
        </T>
      ) : null}
      {row.tracks ? (
        <T variant="smallMeta" muted numberOfLines={2}>
          {row.tracks}
        </T>
      ) : null}
    </View>
  );
}

/**
 * The texts take the width that the button leaves, and the title line wraps instead of pushing the
 * button out.
 */
const styles = StyleSheet.create({
  texts: { flex: 1, gap: 4 },
  lead: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8, rowGap: 4 },
  recommended: {
    fontSize: 10.5,
    fontWeight: '700',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
    color: semantic.ok,
  },
});
