/*
 * Shows one episode as a card: a press plays it, a long press opens its menu, and an optional
 * download control sits on the right. The card keeps no state; it renders the row it is given and
 * reports presses to its owner. Its layout follows the screen: a compact card moves the plot under
 * the still and the play icon onto it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SeasonEpisode } from '@/core/vod';
import { FrenchLine } from '@/features/languages';
import { Tag } from '@/features/posters';
import {
  colors,
  FallbackPicture,
  Icon,
  PressTarget,
  Progress,
  radius,
  shape,
  stage,
  T,
  useScreenLayout,
} from '@/ui';
import { episodeMeta, episodeSpoken, episodeTitle } from './episode-copy';

/**
 * A 16:9 frame. Its height also sizes the download slot on a compact card, so the two stay level.
 */
const STILL = { width: 112, height: 63 };
const PADDING = 10;

type EpisodeCardProps = {
  row: SeasonEpisode;
  adult: boolean;
  isNext: boolean;
  onPlay: () => void;
  /**
   * Called on a long press, which the accessibility hint announces.
   */
  onMenu: () => void;
  download?: ReactNode;
};

/**
 * The download slot is a sibling of the press target, not a child, so pressing it does not also
 * play the episode. An empty meta line is replaced by a space, which keeps its height and so the
 * cards' alignment.
 */
export function EpisodeCard({ row, adult, isNext, onPlay, onMenu, download }: EpisodeCardProps) {
  const { episode } = row;
  const { compact } = useScreenLayout();
  // Built once and placed either in the text column or under the whole row, never both. Two lines
  // at most keep the cards of a season close in height.
  const plot = (
    <FrenchLine
      text={episode.plot}
      kind="plot"
      surface="browse"
      adult={adult}
      numberOfLines={2}
      style={styles.plot}
    />
  );

  // A narrow card has no room for the plot and the play icon beside the still: they go under it and on it.
  return (
    <View style={[styles.card, isNext && styles.next]}>
      <PressTarget
        role="button"
        aria-label={episodeSpoken(row)}
        accessibilityHint="Appui long pour marquer comme vu"
        onPress={onPlay}
        onLongPress={onMenu}
        style={({ pressed }) => [styles.main, pressed && styles.pressed]}
      >
        <View style={[styles.lead, Boolean(download) && styles.besideDownload]}>
          <Still row={row} hasPlayIcon={compact} />
          <View style={styles.texts}>
            <T
              variant="ui"
              numberOfLines={compact ? 2 : 1}
            >{`${episode.episode}. ${episodeTitle(episode)}`}</T>
            <T variant="smallMeta" muted>
              {episodeMeta(row) || ' '}
            </T>
            {!compact && plot}
          </View>
          {!compact && <Icon name="play" size={18} />}
        </View>
        {compact && plot}
      </PressTarget>
      <View style={[styles.download, compact ? { height: STILL.height } : { bottom: PADDING }]}>
        {download}
      </View>
    </View>
  );
}

/**
 * The picture with its marks laid over it. The episode number is the fallback picture's content,
 * and the seen tag and the progress bar are independent: an episode with both `seen` and `resume`
 * shows both.
 */
function Still({
  row: { episode, seen, resume },
  hasPlayIcon,
}: {
  row: SeasonEpisode;
  hasPlayIcon: boolean;
}) {
  return (
    <View style={styles.still}>
      <FallbackPicture uri={episode.stillUrl}>
        <T variant="mono" muted>{`É${episode.episode}`}</T>
      </FallbackPicture>
      {hasPlayIcon && <Tag size="sm" icon="play" style={styles.play} />}
      {seen && <Tag size="sm" icon="check" label="Vu" style={styles.seen} />}
      {resume && (
        <View style={styles.progress}>
          <Progress value={resume.ratio} height={3} track={stage.scrubTrack} fill={stage.white} />
        </View>
      )}
    </View>
  );
}

/**
 * `download` is positioned absolutely and takes no room in the row, so `besideDownload` reserves
 * that room with padding. Change the width of one and the other must follow, or the text runs
 * under the control.
 */
const styles = StyleSheet.create({
  card: {
    borderRadius: shape.card,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
  },
  next: { borderColor: colors.fg },
  main: { gap: 8, padding: PADDING },
  pressed: { opacity: 0.7 },
  lead: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  besideDownload: { paddingRight: 54 },
  download: { position: 'absolute', top: PADDING, right: PADDING, justifyContent: 'center' },
  texts: { flex: 1, gap: 3 },
  plot: { fontSize: 12.5, lineHeight: 17, color: colors.muted },
  still: {
    ...STILL,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
    borderRadius: radius.sm,
    backgroundColor: colors.raised,
  },
  play: { position: 'absolute', right: 4, bottom: 6 },
  seen: { position: 'absolute', top: 4, left: 4 },
  progress: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});
