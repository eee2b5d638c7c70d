/*
 * Draws one source as a card: its status, masked address, last synchronisation, current problem,
 * health panel, item counts and buttons. The status label and the problem text are derived on each
 * render from the source, its health and the time given by the parent. The card starts no work
 * itself: each button calls back to the parent, which answers through `busy`. Callbacks meant for
 * the health panel pass straight through the card.
 */
import { StyleSheet, View } from 'react-native';
import { hasExpired, type SourceHealthCard } from '@/core/library';
import type { Source, SourceType } from '@/core/store';
import { useUnfolded } from '@/state';
import { Button, colors, fonts, formatCount, panelLook, relativeTime, shape, space, T } from '@/ui';
import { type HealthActions, SEVERITY_COLORS, SeverityDot, SourceHealthPanel } from './SourceHealthPanel';
import { areEpisodesUnknown, sourceProblem, sourceStatus } from './source-status';

const TYPE_LABELS: Record<SourceType, string> = {
  'm3u-url': 'Lien',
  'm3u-file': 'Fichier',
  xtream: 'Compte',
};

type SourceCardProps = HealthActions & {
  source: Source;
  /**
   * With null the card leaves out the health panel and treats the source as not locked.
   */
  health: SourceHealthCard | null;
  /**
   * The expiry test and the relative time share this one instant, so they can't disagree within a
   * render.
   */
  now: number;
  /**
   * True while this source is being refreshed. It disables refreshing, editing and removing, and
   * replaces the last synchronisation time with a progress text.
   */
  busy: boolean;
  onRefresh: () => void;
  onEdit: () => void;
  onRemove: () => void;
};

export function SourceCard({
  source,
  health,
  now,
  busy,
  onRefresh,
  onEdit,
  onRemove,
  ...healthActions
}: SourceCardProps) {
  const { account, type } = source;
  const isLocked = health?.isLocked ?? false;
  // A source without an account never counts as expired here.
  const isExpired = account !== null && hasExpired(account, now);
  const { label, severity } = sourceStatus(source, { isBusy: busy, isLocked, isExpired });
  // A file source is refreshed by picking its file again, so the button says so. The problem text
  // quotes this same label, which keeps the advice in step with the button it points to.
  const refreshLabel = type === 'm3u-file' ? 'Choisir à nouveau le fichier' : 'Actualiser';
  // While a refresh runs, the last recorded failure is about to be replaced, so it isn't shown.
  const problem = busy ? null : sourceProblem(source, refreshLabel, isLocked);

  // A locked link or account can't be refreshed, so that button is disabled and the problem text
  // points to « Modifier ». A locked file source keeps the button, since choosing the file again
  // is its remedy.
  return (
    <View role="group" aria-label={`${source.name}, ${label}`} style={styles.card}>
      <View>
        <View style={styles.line}>
          <T variant="sectionTitle" numberOfLines={1} style={styles.name}>
            {source.name}
          </T>
          <SeverityDot severity={severity} />
          <T variant="meta" color={SEVERITY_COLORS[severity]}>
            {label}
          </T>
        </View>
        <Address source={source} />
        <T variant="meta" muted>
          {busy
            ? 'Synchronisation en cours'
            : `Synchronisée ${relativeTime(source.lastSuccessfulSyncAt, now)}`}
        </T>
      </View>
      {problem && <T variant="meta">{problem}</T>}
      {health && <SourceHealthPanel card={health} busy={busy} {...healthActions} />}
      <Figures source={source} />
      <View style={styles.actions}>
        <Button
          small
          variant="ghost"
          label={refreshLabel}
          disabled={busy || (isLocked && type !== 'm3u-file')}
          onPress={() => onRefresh()}
        />
        <View style={styles.changes}>
          <Button small variant="ghost" label="Modifier" disabled={busy} onPress={() => onEdit()} />
          <Button
            small
            variant="danger"
            label="Supprimer"
            disabled={busy}
            style={styles.remove}
            onPress={() => onRemove()}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * Shows the kind of source and, in place of its location, three dots until the user asks for it.
 * Revealing it also allows a second line for a long address. The button's accessible label adds
 * what the short visible verb leaves out.
 */
function Address({ source }: { source: Source }) {
  const [isRevealed, setRevealed] = useUnfolded();
  const verb = isRevealed ? 'Masquer' : 'Afficher';
  return (
    <View style={styles.line}>
      <T variant="meta" muted numberOfLines={isRevealed ? 2 : 1} style={styles.address}>
        {`${TYPE_LABELS[source.type]} · ${isRevealed ? source.displayLocation : '•••'}`}
      </T>
      <Button
        small
        variant="text"
        label={verb}
        aria-label={`${verb} l’adresse`}
        hitSlop={8}
        onPress={() => setRevealed(!isRevealed)}
      />
    </View>
  );
}

function Figures({ source: { itemCounts, epg } }: { source: Source }) {
  // Each pair is a value and its caption, and the caption serves as the React key, so captions
  // must stay distinct. With 12 series and 0 episodes the count is unknown and a dash appears;
  // with 0 series and 0 episodes the zero is real and is formatted as a number.
  const figures = [
    [formatCount(itemCounts.live), 'chaînes'],
    [formatCount(itemCounts.movies), 'films'],
    [areEpisodesUnknown(itemCounts) ? '–' : formatCount(itemCounts.episodes), 'épisodes'],
    [epg.displayUrl ? 'Oui' : 'Non', 'guide TV'],
  ];
  return (
    <View style={styles.figures}>
      {figures.map(([value, label]) => (
        <View key={label} accessible style={styles.figure}>
          <T style={styles.value}>{value}</T>
          <T variant="smallMeta" muted>
            {label}
          </T>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { ...panelLook, flexGrow: 1, gap: 14, padding: space.s4 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flex: 1, marginRight: space.s1 },
  // A long address is one word, which would otherwise push the button off the card.
  address: { flexShrink: 1, minWidth: 0 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2, marginTop: 'auto' },
  figure: {
    flexGrow: 1,
    flexBasis: '45%',
    paddingVertical: 10,
    paddingHorizontal: space.s3,
    borderRadius: shape.thumb,
    backgroundColor: colors.fgSoft,
  },
  value: { fontFamily: fonts.display, fontSize: 22, lineHeight: 26 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2 },
  // They wrap together under a long first button.
  changes: { flexGrow: 1, flexDirection: 'row', justifyContent: 'space-between', gap: space.s2 },
  remove: { paddingHorizontal: 6 },
});
