/*
 * Draws the text and the buttons of the mini bar. The text area is itself a button that expands
 * the player, like the separate expand button. The available width and `seekable` go to
 * `nowPlayingControls`, whose answer decides which buttons appear and in which order. The
 * component holds no state: all it shows comes from its props, and presses go back through the
 * callbacks.
 */
import { Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type NowPlayingControl, nowPlayingControls } from '@/state';
import { colors, IconButton, PressTarget, semantic, stage, Text } from '@/ui';

const BUTTON = 40;
// Beside the skip buttons of a narrower bar, "En cours de lecture" would be cut short.
const LONG_KICKER_FROM_WIDTH = 460;

type NowPlayingBarProps = {
  title: string;
  /**
   * May be empty, in which case its line is left out and takes no height.
   */
  detail: string;
  live: boolean;
  paused: boolean;
  /**
   * Whether skipping is offered at all. The caller has already taken its own minimum width into
   * account.
   */
  seekable: boolean;
  /**
   * The width of the bar, used for the kicker as well as for the choice of buttons.
   */
  width: number;
  onToggle(): void;
  /**
   * Gets -1 for back and 1 for forward; the caller decides how far that goes.
   */
  onSeek(direction: -1 | 1): void;
  onExpand(): void;
  onClose(): void;
};

export function NowPlayingBar(props: NowPlayingBarProps) {
  const { title, detail, live, paused, seekable, width, onToggle, onSeek, onExpand, onClose } = props;
  // The long kicker is dropped only where it competes with the skip buttons. A seekable film at
  // 400 has none and gets it back at 460, while a live stream keeps its shorter "En direct" at any
  // width.
  const hasKicker = live || !seekable || width >= LONG_KICKER_FROM_WIDTH;
  // The record type demands a button for each control id, so a new id in the state module won't
  // compile until it has one here. The order of the entries has no meaning.
  const buttons: Record<NowPlayingControl, ReactNode> = {
    back: (
      <IconButton
        icon="back10"
        label="Reculer de 10 secondes"
        size={BUTTON}
        iconSize={22}
        onPress={() => onSeek(-1)}
      />
    ),
    toggle: (
      <IconButton
        icon={paused ? 'play' : 'pause'}
        label={paused ? 'Lecture' : 'Pause'}
        color={stage.ink}
        style={styles.toggle}
        onPress={onToggle}
      />
    ),
    forward: (
      <IconButton
        icon="fwd10"
        label="Avancer de 10 secondes"
        size={BUTTON}
        iconSize={22}
        onPress={() => onSeek(1)}
      />
    ),
    expand: (
      <IconButton icon="expand" label="Retour plein écran" size={BUTTON} iconSize={18} onPress={onExpand} />
    ),
    close: <IconButton icon="x" label="Fermer la lecture" size={BUTTON} iconSize={18} onPress={onClose} />,
  };

  // The fragment adds no box of its own, so the text area and the buttons become direct children
  // of the parent's layout, which must be a row.
  return (
    <>
      <PressTarget
        role="button"
        accessibilityLabel={`En cours de lecture : ${title}. Retour plein écran`}
        onPress={onExpand}
        style={styles.info}
      >
        {hasKicker && (
          <View style={styles.kicker}>
            {live && <View style={styles.dot} />}
            <Text numberOfLines={1} style={styles.kickerText}>
              {live ? 'En direct' : 'En cours de lecture'}
            </Text>
          </View>
        )}
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {detail !== '' && (
          <Text numberOfLines={1} style={styles.detail}>
            {detail}
          </Text>
        )}
      </PressTarget>
      {nowPlayingControls(width, { seekable }).map((id) => (
        <Fragment key={id}>{buttons[id]}</Fragment>
      ))}
    </>
  );
}

/**
 * `flex: 1` gives the text what the buttons leave over. Together with the single-line limits, a
 * long title is cut short and doesn't push the buttons out.
 */
const styles = StyleSheet.create({
  info: { flex: 1, alignSelf: 'stretch', justifyContent: 'center', paddingLeft: 10, paddingRight: 4 },
  kicker: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: semantic.live },
  kickerText: {
    flexShrink: 1,
    fontSize: 9.5,
    lineHeight: 13,
    fontWeight: '600',
    textTransform: 'uppercase',
    color: colors.muted,
  },
  title: { fontSize: 14.5, lineHeight: 19, fontWeight: '700', color: colors.fg },
  detail: { fontSize: 12.5, lineHeight: 16, color: colors.muted },
  toggle: { backgroundColor: stage.control },
});
