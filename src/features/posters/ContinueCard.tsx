/*
 * Draws a card that resumes a film or episode where it was left. The item is turned into a title,
 * pictures and meta text by the resume helpers, and the same title and meta serve both the caption
 * and the spoken label. Pressing anywhere on the card plays, as the pill and the progress bar are
 * only drawn on the artwork.
 */
import { StyleSheet, View } from 'react-native';
import type { ContinueWatchingItem } from '@/core/vod';
import { useApp } from '@/state';
import { colors, FallbackPicture, PressableScale, Progress, Scrim, shape, stage } from '@/ui';
import { CardCaption } from './CardCaption';
import { resumeMeta, resumePillLabel } from './resume-copy';
import { resumedWork, resumeRequest } from './resume-item';
import { Tag } from './Tag';
import { TitleWash } from './TitleWash';

export function ContinueCard({ item, width }: { item: ContinueWatchingItem; width: number }) {
  const { services, playVod } = useApp();
  // The backdrop is preferred because the artwork is wider than high; the poster stands in when
  // there is none.
  const { title, backdropUrl, posterUrl } = resumedWork(item);
  const meta = resumeMeta(item);

  return (
    <PressableScale
      role="button"
      aria-label={`Reprendre ${title}, ${meta}`}
      frame={{ width }}
      lift={false}
      onPress={() => playVod(resumeRequest(services.vod, item))}
    >
      <View style={styles.artwork}>
        <FallbackPicture uri={backdropUrl ?? posterUrl}>
          <TitleWash title={title} fontSize={18} />
        </FallbackPicture>
        <ArtProgress ratio={item.resume.ratio} />
        <ResumePill item={item} />
      </View>
      <CardCaption title={title} meta={meta} />
    </PressableScale>
  );
}

function ResumePill({ item }: { item: ContinueWatchingItem }) {
  return <Tag icon="play" label={resumePillLabel(item)} style={styles.pill} />;
}

function ArtProgress({ ratio }: { ratio: number }) {
  // The scrim comes first so that the bar is painted over it and stays readable on a bright
  // picture.
  return (
    <>
      <Scrim edge="bottom" strength={0.75} reach={45} />
      <View style={styles.progress}>
        <Progress value={ratio} height={3} track={stage.scrubTrack} fill={stage.white} />
      </View>
    </>
  );
}

/**
 * The height is fixed while the width comes from the caller: 260 gives about 16:9, and wider cards
 * crop differently.
 */
const styles = StyleSheet.create({
  artwork: { height: 146, overflow: 'hidden', borderRadius: shape.thumb, backgroundColor: colors.raised },
  pill: { position: 'absolute', top: 8, right: 8 },
  progress: { position: 'absolute', left: 10, right: 10, bottom: 10 },
});
