/*
 * Shows the inbox entries in a sheet, each with its icon, text and age. Opening the sheet marks
 * the inbox as seen. Pressing an entry that has a target goes up from Line through Lines to the
 * sheet, which closes and then opens the alert.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AlertTarget } from '@/core/device';
import type { InboxEntry } from '@/core/notices';
import { useApp, useLogger, useNow, useOpenAlert } from '@/state';
import { colors, Icon, isActive, PressTarget, radius, Sheet, space, T } from '@/ui';
import { inboxIcon, inboxWhen, withScoresUnbroken } from './inbox-copy';
import { useInbox } from './useInbox';

export function NotificationsSheet({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { inbox } = useApp().services;
  const logger = useLogger();
  const { entries } = useInbox();
  const openAlert = useOpenAlert();

  // Runs when the sheet becomes visible, not when it mounts, since it can be mounted long before
  // it is opened. A failure is only logged, and the entries still show.
  useEffect(() => {
    if (visible) inbox.markSeen().catch((error: unknown) => logger.warn('inbox_not_marked', { error }));
  }, [visible, inbox, logger]);

  // Closes first, so that the sheet does not stay over the screen that the alert opens.
  function open(target: AlertTarget): void {
    onClose();
    openAlert(target);
  }

  return (
    <Sheet
      visible={visible}
      title="Notifications"
      sub="Vos 30 dernières alertes : buts, nouveaux épisodes, envies, infos."
      onClose={onClose}
    >
      {entries.length > 0 ? (
        <Lines entries={entries} onOpen={open} />
      ) : (
        <T muted style={styles.empty}>
          Rien pour l’instant. Les buts de vos matchs, vos nouveaux épisodes et vos envies arrivées
          s’afficheront ici.
        </T>
      )}
    </Sheet>
  );
}

function Lines({
  entries,
  onOpen,
}: {
  entries: readonly InboxEntry[];
  onOpen: (target: AlertTarget) => void;
}) {
  // One reading of the clock serves all the lines, so their ages agree with each other.
  const now = useNow();
  return entries.map((entry) => (
    <Line key={entry.id} entry={entry} age={inboxWhen(entry.at, now)} onOpen={onOpen} />
  ));
}

function Line({
  entry,
  age,
  onOpen,
}: {
  entry: InboxEntry;
  age: string;
  onOpen: (target: AlertTarget) => void;
}) {
  const { kind, title, body, target } = entry;
  // Gives a screen reader the whole entry as one phrase. It uses the plain title and body, without
  // the invisible joiners added to the shown text.
  const label = `${title}. ${body}. ${age}`;
  const content = (
    <>
      <View style={styles.tile}>
        <Icon name={inboxIcon(kind)} size={18} />
      </View>
      <View style={styles.texts}>
        <T style={styles.title}>{withScoresUnbroken(title)}</T>
        {body ? (
          <T variant="meta" muted style={styles.body}>
            {withScoresUnbroken(body)}
          </T>
        ) : null}
      </View>
      <T variant="meta" muted style={styles.age}>
        {age}
      </T>
    </>
  );

  // Only an entry with a target is a button. The others have the same content and label in a plain
  // group, so that no press is announced where nothing would happen.
  return target ? (
    <PressTarget
      role="button"
      aria-label={label}
      onPress={() => onOpen(target)}
      style={(state) => [styles.line, isActive(state) && styles.pressed]}
    >
      {content}
    </PressTarget>
  ) : (
    <View accessible role="group" aria-label={label} style={styles.line}>
      {content}
    </View>
  );
}

/**
 * A line's negative margin cancels its padding: the text stays aligned with the rest of the sheet,
 * while the pressed background reaches a little further on both sides.
 */
const styles = StyleSheet.create({
  empty: { paddingBottom: space.s4 },
  line: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.s3,
    marginHorizontal: -space.s2,
    paddingHorizontal: space.s2,
    paddingVertical: 10,
    borderRadius: radius.md,
  },
  pressed: { backgroundColor: colors.raised },
  tile: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.pill,
    backgroundColor: colors.raised,
  },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: '600' },
  body: { lineHeight: 18 },
  // That of the title beside it.
  age: { lineHeight: 22 },
});
