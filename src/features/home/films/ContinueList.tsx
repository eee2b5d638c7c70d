/*
 * Lists the films and series to resume, each row with its picture, progress and a press that
 * starts playback. Rows keep the order they are given in.
 */
import { StyleSheet, View } from 'react-native';
import type { ContinueWatchingItem } from '@/core/vod';
import { heroArtwork, PlayBadge, resumedWork, resumeKey, resumeRequest } from '@/features/posters';
import { useApp } from '@/state';
import {
  colors,
  FallbackPicture,
  Icon,
  isActive,
  Panel,
  PressTarget,
  Progress,
  RowPicture,
  rhythm,
  shape,
  space,
  stage,
  T,
  useScreenLayout,
} from '@/ui';
import { continueDetail } from './film-copy';

/**
 * Further items are left out: of eight, the first five are shown.
 */
const MAX_ROWS = 5;
/**
 * The row's negative margin cancels its padding, so the highlight reaches 6 beyond the content on
 * each side while the content stays aligned with the panel.
 */
const ROW_REACH = 6;

export function ContinueList({ items }: { items: readonly ContinueWatchingItem[] }) {
  const { pad } = useScreenLayout();
  // Returning early avoids an empty panel with only its title.
  if (items.length === 0) return null;
  return (
    <View style={{ marginTop: rhythm.section, marginHorizontal: pad }}>
      <Panel title="Continuer">
        {items.slice(0, MAX_ROWS).map((item) => (
          <ContinueRow key={resumeKey(item)} item={item} />
        ))}
      </Panel>
    </View>
  );
}

function ContinueRow({ item }: { item: ContinueWatchingItem }) {
  const { services, playVod } = useApp();
  // The work gives the title and the picture, while the progress bar and the request to resume
  // come from the item itself.
  const work = resumedWork(item);
  // The same detail is shown under the title and read out in the row's label.
  const detail = continueDetail(item);

  return (
    <PressTarget
      role="button"
      aria-label={`Reprendre ${work.title}, ${detail}`}
      onPress={() => playVod(resumeRequest(services.vod, item))}
      style={(state) => [styles.row, isActive(state) && styles.active]}
    >
      <RowPicture width={92} height={52}>
        <FallbackPicture uri={heroArtwork(work)}>
          <Icon name={item.kind === 'movie' ? 'film' : 'series'} size={22} color={colors.muted} />
        </FallbackPicture>
        <View style={styles.progress}>
          <Progress value={item.resume.ratio} height={3} track={stage.scrubTrack} fill={colors.accent} />
        </View>
      </RowPicture>
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={1}>
          {work.title}
        </T>
        <T variant="smallMeta" muted numberOfLines={2}>
          {detail}
        </T>
      </View>
      <PlayBadge size={34} />
    </PressTarget>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s3,
    margin: -ROW_REACH,
    padding: ROW_REACH,
    borderRadius: shape.thumb,
  },
  active: { backgroundColor: colors.fgSoft },
  progress: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  texts: { flex: 1, gap: 3 },
});
