/*
 * Draws a channel's current programme: the logo beside or above the text, and below it a progress
 * bar with the times. `ChannelScene` lays out the picture and the words, `Airing` the part that
 * moves with the clock. Both take `now` as a prop and keep no state, so they advance only when the
 * parent renders again.
 */
import { StyleSheet, View } from 'react-native';
import { nextLine, salonKicker, sceneProgress } from '@/core/notices';
import { minutesLeft } from '@/features/salon/salon-lines';
import { ChannelLogo, heroPalette, hhmm, Progress, space, stage, Text, tabular } from '@/ui';
import { Backdrop, Feature, type SceneProps, SceneRoom } from './scene-parts';
import { Kicker, Sub, Title, textLooks } from './scene-text';

export function ChannelScene({ scene, now, sizes }: SceneProps<'channel'>) {
  const { channel, program, reason } = scene;
  // Taken from the channel's name rather than the programme's, so a new programme on the same
  // channel asks for the same palette.
  const palette = heroPalette(channel.name);
  const isCentred = !sizes.wide;
  const logo = (
    <ChannelLogo
      name={channel.name}
      logoUrl={channel.logoUrl}
      width={sizes.logoWidth}
      height={sizes.logoHeight}
      base={sizes.title}
      rounded={Math.round(sizes.logoHeight * 0.14)}
      background="#FFFFFFF5"
      border="transparent"
      color="#10161C"
    />
  );

  return (
    <>
      <Backdrop palette={palette} />
      <SceneRoom pad={sizes.pad}>
        <Feature picture={logo} sizes={sizes}>
          <Kicker text={salonKicker(scene, now, hhmm)} size={sizes.kicker} isCentred={isCentred} />
          <Title text={program.title} size={sizes.title} lines={3} isCentred={isCentred} />
          <Sub text={reason ?? channel.name} size={sizes.sub} isCentred={isCentred} />
        </Feature>
        <Airing scene={scene} now={now} sizes={sizes} />
      </SceneRoom>
    </>
  );
}

/**
 * Wide windows put the times and the next programme in one row, others stack them. In the last
 * half minute the rounding makes the text read "encore 0 min" before the programme ends.
 */
function Airing({ scene, now, sizes }: SceneProps<'channel'>) {
  const { start, end } = scene.program;
  // Null when there is nothing to announce; the line is then left out.
  const next = nextLine(scene.next, hhmm);
  const type = [tabular, { fontSize: sizes.kicker + 2 }];

  return (
    <View style={styles.airing}>
      <Progress value={sceneProgress(scene, now)} height={5} track="#FFFFFF38" fill={stage.white} />
      <View style={sizes.wide ? styles.row : styles.stack}>
        <Text numberOfLines={1} style={[styles.times, type]}>
          {`${hhmm(start)} – ${hhmm(end)} · encore ${minutesLeft(end, now)} min`}
        </Text>
        {next !== null && (
          <Text numberOfLines={1} style={[textLooks.soft, type, sizes.wide && styles.next]}>
            {next}
          </Text>
        )}
      </View>
    </View>
  );
}

/**
 * `next` is applied only in the wide row, where `flex: 1` takes the width that the times leave and
 * lets the text align right. In the stack it would stretch along the height instead.
 */
const styles = StyleSheet.create({
  airing: { gap: space.s3 },
  row: { flexDirection: 'row', gap: space.s4 },
  stack: { gap: space.s1 },
  times: { fontWeight: '600', color: stage.white },
  next: { flex: 1, textAlign: 'right' },
});
