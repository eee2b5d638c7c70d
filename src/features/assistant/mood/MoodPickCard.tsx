/*
 * Shows one suggested movie, series or channel with its artwork, the reason for it and a call to
 * action. A press chooses the pick; a long press or the matching accessibility action opens its
 * details when the caller allows it. Wording and action both derive from the pick's kind through
 * mood-copy.
 */
import { StyleSheet, View } from 'react-native';
import type { MoodPick } from '@/core/cloud';
import { PlayBadge, PosterFace } from '@/features/posters';
import { ChannelLogo, colors, haptic, Icon, PressableScale, shape, space, stage, T } from '@/ui';
import { CALLS_TO_ACTION, moodAction, pickAccessibilityLabel } from './mood-copy';

const ART_WIDTH = 82;
/**
 * The name is both announced to the platform and compared when the action comes back, so the two
 * uses share this constant.
 */
const DETAILS_ACTION = { name: 'details', label: 'Ouvrir la fiche' };

/**
 * Leaving out onDetails removes the hint, the accessibility action and the long press together.
 */
type MoodPickCardProps = { pick: MoodPick; onChoose: () => void; onDetails?: () => void };

export function MoodPickCard({ pick, onChoose, onDetails }: MoodPickCardProps) {
  // The label already names the action, the title and the reason, so the visible call to action is
  // hidden from screen readers. Series get no play badge because choosing one opens its page
  // instead of playing.
  return (
    <PressableScale
      role="button"
      aria-label={pickAccessibilityLabel(pick)}
      accessibilityHint={onDetails && 'Appui long : ouvrir la fiche'}
      accessibilityActions={onDetails && [DETAILS_ACTION]}
      onAccessibilityAction={({ nativeEvent }) => {
        if (nativeEvent.actionName === DETAILS_ACTION.name) onDetails?.();
      }}
      lift={false}
      style={styles.card}
      onLongPress={onDetails}
      onPress={() => {
        haptic('success');
        onChoose();
      }}
    >
      <View>
        <Art pick={pick} />
        {pick.kind !== 'series' && <PlayBadge size={26} inset={4} />}
      </View>
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={2} style={styles.title}>
          {pick.title}
        </T>
        <T variant="meta" muted numberOfLines={4}>
          {pick.why}
        </T>
        <View aria-hidden style={styles.call}>
          <T variant="ui" color={colors.accent} style={styles.callText}>
            {CALLS_TO_ACTION[moodAction(pick)]}
          </T>
          <Icon name="right" size={14} color={colors.accent} />
        </View>
      </View>
    </PressableScale>
  );
}

/**
 * A channel takes precedence over a poster and gets a square logo, 82 by 82. Without a channel, a
 * missing poster passes null images, leaving PosterFace the title to work with.
 */
function Art({ pick: { title, poster, channel } }: { pick: MoodPick }) {
  if (channel) {
    const { name, logoUrl } = channel;
    return <ChannelLogo name={name} logoUrl={logoUrl} width={ART_WIDTH} height={ART_WIDTH} base={22} />;
  }
  return (
    <PosterFace
      title={title}
      posterUrl={poster?.posterUrl ?? null}
      backdropUrl={poster?.backdropUrl ?? null}
      width={ART_WIDTH}
      badge={null}
    />
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    padding: 10,
    borderRadius: shape.panel,
    borderWidth: 1,
    borderColor: stage.border,
    backgroundColor: colors.fgSoft,
  },
  texts: { flex: 1, gap: space.s1 },
  title: { fontSize: 16 },
  call: { flexDirection: 'row', alignItems: 'center', gap: 2, marginTop: 2 },
  callText: { fontSize: 13 },
});
