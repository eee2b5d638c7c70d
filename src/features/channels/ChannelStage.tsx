/*
 * Draws a channel's logo over a gradient taken from its name, with the live badge at the top right
 * and the favourite heart at the top left. The marks are placed absolutely, so the logo doesn't
 * shift when one comes or goes.
 */
import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { ChannelLogo, gradient, heroPalette, Icon, radius, rgba, stage, Text } from '@/ui';
import { LiveDot } from './LiveDot';

/**
 * Taken off the stage's height for the logo: a stage of 84 leaves 60, one of 96 leaves 72.
 */
const LOGO_MARGIN = 24;
/**
 * Share of the stage's height given as the logo's `base`, rounded: 84 gives 30, 96 gives 35.
 */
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
          <Icon name="heartFull" size={13} color={stage.fg} />
        </View>
      )}
    </View>
  );
}

/**
 * `heart` comes after `mark` in the style list, so its height of 24 wins over 18; the badge keeps
 * 18.
 */
const styles = StyleSheet.create({
  // The logo sits a little low, clear of the marks on a narrow card.
  stage: { alignItems: 'center', justifyContent: 'center', paddingTop: 10 },
  mark: {
    position: 'absolute',
    top: 6,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    height: 18,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(5, 8, 12, 0.72)',
  },
  badge: { right: 8, gap: 3, paddingLeft: 3, paddingRight: 7 },
  badgeText: { fontSize: 9, fontWeight: '700', letterSpacing: 0.5, color: stage.fg },
  heart: { left: 8, width: 24, height: 24 },
});
