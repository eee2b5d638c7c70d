/*
 * Draws the top of a channel's page: logo, name, facts, the programme on air with its progress,
 * and the two main actions. Everything shown comes from the props, so the parent has to pass a
 * fresh channel and clock for the head to change. Playing goes straight to the app state. The
 * favourite goes through the library first and then asks for a refresh.
 */
import { StyleSheet, View } from 'react-native';
import type { DecoratedChannel } from '@/core/library';
import { LiveDot } from '@/features/channels/LiveDot';
import { FrenchLine } from '@/features/languages';
import { useApp, useFailureReport } from '@/state';
import {
  Button,
  ChannelLogo,
  colors,
  displayBold,
  fluid,
  haptic,
  heroPalette,
  hhmm,
  Progress,
  progressOf,
  rgba,
  shape,
  space,
  stage,
  T,
  Text,
  useScreenLayout,
  useToast,
} from '@/ui';
import { channelFacts } from './sheet-copy';

/**
 * Both sizes keep nearly the same shape, about 7 to 4, so a logo looks alike in either layout. The
 * entry is spread whole into ChannelLogo, so its keys must stay prop names of that component.
 */
const LOGO = { compact: { width: 120, height: 68, base: 28 }, regular: { width: 168, height: 96, base: 38 } };

/**
 * The count is that of the channel's variants, and now is a time in milliseconds that moves the
 * progress bar.
 */
type ChannelHeadProps = { channel: DecoratedChannel; versionCount: number; now: number };

export function ChannelHead({ channel, versionCount, now }: ChannelHeadProps) {
  const { services, refresh, playChannel } = useApp();
  const report = useFailureReport();
  const { compact, pad, width } = useScreenLayout();
  const toast = useToast();
  // This is the programme read along with the channel, while the now prop is the clock. Without a
  // programme, the title, end time and bar are left out together.
  const program = channel.now;

  // The message follows the value the library resolves with, not channel.favorite, which still
  // holds the state from before the press. The failure handler is the second argument of then, so
  // it answers a rejected change only, not an error thrown in the success branch.
  const toggleFavorite = () =>
    services.library.toggleFavorite(channel.id).then(
      (isFavorite) => {
        // Only an addition is felt; a removal gets the toast alone.
        if (isFavorite) haptic('success');
        toast(isFavorite ? 'Ajoutée aux favoris' : 'Retirée des favoris');
        refresh();
      },
      report('favorite_not_changed', 'Le favori n’a pas pu être modifié.'),
    );

  // A compact screen stacks the logo above the texts and lets the buttons grow to fill their line.
  // A wider one sets them side by side, and the texts take the width the logo leaves.
  return (
    <View style={[compact ? styles.stacked : styles.beside, { paddingHorizontal: pad }]}>
      <ChannelLogo
        name={channel.name}
        logoUrl={channel.logoUrl}
        {...(compact ? LOGO.compact : LOGO.regular)}
        rounded={shape.card}
        background={rgba(heroPalette(channel.name).base, 0.6)}
        border={stage.border}
      />
      <View style={[styles.texts, !compact && styles.wideTexts]}>
        <Text role="heading" style={[styles.name, { fontSize: fluid.pageTitle(width) }]}>
          {channel.name}
        </Text>
        <T variant="meta" muted>
          {channelFacts(channel, versionCount)}
        </T>
        {program && (
          <View style={styles.onAir}>
            <View style={styles.onAirLine}>
              <LiveDot />
              <FrenchLine
                text={program.title}
                kind="programmeTitle"
                surface="browse"
                adult={channel.adult}
                numberOfLines={1}
                style={styles.program}
              />
              <T variant="meta" muted style={styles.until}>{` · jusqu’à ${hhmm(program.end)}`}</T>
            </View>
            <Progress
              label="Position dans le programme"
              value={progressOf(program.start, program.end, now)}
            />
          </View>
        )}
        <View style={styles.actions}>
          <Button
            label="Regarder"
            icon="play"
            style={compact && styles.grown}
            onPress={() => playChannel(channel)}
          />
          <Button
            label={channel.favorite ? 'Retirer des favoris' : 'Ajouter aux favoris'}
            icon={channel.favorite ? 'heartFull' : 'heart'}
            variant="line"
            style={compact && styles.grown}
            onPress={toggleFavorite}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * In the line on air the title may shrink and the end time may not, so a long title is cut before
 * "jusqu’à" loses any of its text.
 */
const styles = StyleSheet.create({
  stacked: { gap: space.s3 },
  beside: { flexDirection: 'row', gap: 24 },
  texts: { gap: space.s1 },
  wideTexts: { flex: 1 },
  name: { ...displayBold, letterSpacing: -0.8, color: colors.fg },
  onAir: { gap: space.s2, maxWidth: 520, marginTop: space.s3 },
  onAirLine: { flexDirection: 'row', alignItems: 'center' },
  program: { flexShrink: 1, marginLeft: space.s2, fontSize: 15, fontWeight: '600', color: colors.fg },
  until: { flexShrink: 0 },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s2, marginTop: space.s4 },
  grown: { flexGrow: 1, paddingHorizontal: 14 },
});
