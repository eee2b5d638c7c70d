import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { clamp, withDe } from '@/core/base';
import { categoryChipFor, colors, FallbackPicture, radius, Scrim, shape, stage, Text } from '@/ui';
import { isWidePoster, posterHeight, posterSlack } from './poster-sizes';
import { OVER_PICTURE, Tag } from './Tag';
import { TitleWash } from './TitleWash';

type PosterFaceProps = {
  title: string;
  posterUrl: string | null;
  backdropUrl: string | null;
  width: number;
  badge: string | null;
  genre?: string | null;
  downloaded?: boolean;
  /** In the middle of its frame, rather than in line with a caption under it. */
  centred?: boolean;
  /** Over the poster itself, which leaves a little of its frame free. */
  children?: ReactNode;
};

export function PosterFace(props: PosterFaceProps) {
  const { title, posterUrl, backdropUrl, width, badge, genre = null, children } = props;
  const { downloaded = false, centred = false } = props;
  const isWide = isWidePoster(width);
  const shownGenre = isWide ? genre : null;
  const slack = posterSlack(width);
  const paddingLeft = centred ? slack / 2 : 0;

  return (
    <View
      role="img"
      aria-label={`Affiche ${withDe(title)}`}
      style={{ width, height: posterHeight(width), paddingLeft, paddingRight: slack - paddingLeft }}
    >
      <View style={styles.sheet}>
        <FallbackPicture uri={posterUrl ?? backdropUrl} fit="contain">
          <TitleWash title={title} fontSize={clamp(width / 8, 11, 20)} />
        </FallbackPicture>
        {badge || shownGenre ? <Scrim edge="top" strength={0.55} reach={35} /> : null}
        {shownGenre || downloaded ? (
          <View style={styles.tags}>
            {shownGenre ? <GenreTag genre={shownGenre} /> : null}
            {downloaded && (
              <Tag
                size="sm"
                icon="check"
                label={isWide ? 'Téléchargé' : undefined}
                style={styles.downloaded}
              />
            )}
          </View>
        ) : null}
        {badge ? <Text style={styles.badge}>{badge}</Text> : null}
        {children}
      </View>
    </View>
  );
}

function GenreTag({ genre }: { genre: string }) {
  const chip = categoryChipFor(genre);
  return <Tag size="sm" label={chip?.label ?? genre} icon={chip?.icon} tint={chip?.tint} />;
}

const styles = StyleSheet.create({
  sheet: { flex: 1, overflow: 'hidden', borderRadius: shape.thumb, backgroundColor: colors.raised },
  // Where both tags don't fit side by side, the second goes under the first.
  tags: { position: 'absolute', top: 8, left: 8, right: 8, flexDirection: 'row', flexWrap: 'wrap', gap: 4 },
  downloaded: { marginLeft: 'auto' },
  badge: {
    position: 'absolute',
    // Close to the corner, where most posters have their small print and not their title.
    left: 6,
    bottom: 6,
    paddingHorizontal: 5,
    paddingVertical: 2,
    borderRadius: radius.xs,
    backgroundColor: OVER_PICTURE,
    fontSize: 10,
    lineHeight: 13,
    fontWeight: '700',
    letterSpacing: 0.3,
    color: stage.white,
  },
});
