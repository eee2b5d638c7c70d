/*
 * Draws one channel showing a match as a pressable row, with its logo, its name, a line of details
 * and a play icon. While the row is `airing`, the details change colour and a dot appears. What a
 * press does is left to the caller.
 */
import { StyleSheet, View } from 'react-native';
import { dottedLine, joinPresent } from '@/core/base';
import type { MatchChannelRow } from '@/core/library';
import { viaLabel } from '@/core/sports';
import { replayOnLabel, watchOnLabel } from '@/features/matches';
import { ChannelLogo, colors, Icon, isActive, PressTarget, radius, semantic, space, T } from '@/ui';

const ON_AIR_INK = '#ff6b6e';

export function WatchRow({ row, onPress }: { row: MatchChannelRow; onPress: () => void }) {
  const { channel, programme, airing, replay } = row;
  // `replay` changes the wording of the action in the spoken label, not what `onPress` does.
  const label = replay ? replayOnLabel(channel.name) : watchOnLabel(channel.name);
  // Shared by the spoken label and the visible line, so both give the same details. The programme
  // may be missing.
  const details = [programme?.title, viaLabel(row)];

  return (
    <PressTarget
      role="button"
      aria-label={joinPresent([label, ...details], '. ')}
      onPress={onPress}
      style={(state) => [styles.row, isActive(state) && styles.active]}
    >
      <ChannelLogo name={channel.name} logoUrl={channel.logoUrl} width={64} height={44} base={16} />
      <View style={styles.texts}>
        <T variant="ui" numberOfLines={1}>
          {channel.name}
        </T>
        <T variant="smallMeta" numberOfLines={2} color={airing ? ON_AIR_INK : colors.muted}>
          {dottedLine(...details)}
        </T>
      </View>
      {airing && <View style={styles.dot} />}
      <Icon name="play" size={16} />
    </PressTarget>
  );
}

/**
 * The negative margin cancels the padding: the content lines up with its surroundings while the
 * active background reaches past it.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginHorizontal: -space.s2,
    padding: space.s2,
    borderRadius: radius.md,
  },
  active: { backgroundColor: colors.raised },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: semantic.live },
});
