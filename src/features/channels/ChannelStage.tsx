import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { ChannelLogo, gradient, heroPalette, Icon, radius, rgba, stage, Text } from '@/ui';
import { LiveDot } from './LiveDot';

const LOGO_MARGIN = 24;
const WORD_MARK_SHARE = 0.36;

type ChannelStageProps = { channel: DecoratedChannel; height: number; isLive: boolean };

/** The top of a channel's card: its logo on its own colour, and its marks. */
export function ChannelStage({ channel, height, isLive }: ChannelStageProps) {
  const { base } = heroPalette(channel.name);
  const wash = gradient(`linear-gradient(135deg, ${rgba(base, 0.9)}, ${rgba(base, 0.28)})`);

  return (
    <View style={[styles.stage, wash, { height }]}>
      <ChannelLogo
        name={channel.name}
        logoUrl={channel.logoUrl}
        width="64%"
        height={height - LOGO_MARGIN}
        base={Math.round(height * WORD_MARK_SHARE)}
        background="transparent"
        border="transparent"
      />
      {isLive && (
        <View style={[styles.mark, styles.badge]}>
          <LiveDot size={6} />
          <Text style={styles.badgeText}>DIRECT</Text>
        </View>
      )}
      {channel.favorite && (
        <View testID="favorite-mark" style={[styles.mark, styles.heart]}>
          <Icon name="heart" size={13} color={stage.fg} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { alignItems: 'center', justifyContent: 'center' },
  mark: {
    position: 'absolute',
    top: 8,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: 22,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(5, 8, 12, 0.72)',
  },
  badge: { right: 8, gap: 4, paddingLeft: 5, paddingRight: 8 },
  badgeText: { fontSize: 10, fontWeight: '700', letterSpacing: 0.6, color: stage.fg },
  heart: { left: 8, width: 22 },
});
