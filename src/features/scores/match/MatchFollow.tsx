/*
 * Turns the id of the route into a match id, then shows the match, a loading state or a message
 * that it isn't available. The request lives in `Loaded`, below the page head, so the button back
 * to the scores stays usable in each of these states.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { matchIdOfRoute } from '@/core/sports';
import { goBack } from '@/features/page';
import { Button, colors, Screen, Skeleton, StateBlock, shape, space, T, useScreenLayout } from '@/ui';
import { Follow } from './Follow';
import { useMatchDetail } from './useMatchDetail';

/** The page of one match. `id` is as written in the route. */
export function MatchFollow({ id }: { id: string }) {
  const { pad } = useScreenLayout();
  // Without a usable id the page goes straight to the message, and `useMatchDetail` is never
  // called.
  const matchId = matchIdOfRoute(id);

  // The key makes React mount `Loaded` afresh for another match, so that the chosen tab or an open
  // stadium doesn't carry over from the one before.
  return (
    <Screen>
      <View style={[styles.page, { paddingHorizontal: pad }]}>
        <View style={styles.head}>
          <Button
            small
            variant="text"
            icon="left"
            label="Scores"
            hitSlop={space.s2}
            style={styles.back}
            onPress={leave}
          />
          <T variant="sectionTitle" role="heading" numberOfLines={1} style={styles.title}>
            Suivre le match
          </T>
        </View>
        {matchId ? <Loaded key={matchId} matchId={matchId} /> : <Unavailable />}
      </View>
    </Screen>
  );
}

function Loaded({ matchId }: { matchId: string }) {
  const { result, isKept } = useMatchDetail(matchId);
  // Undefined means that there is no answer yet, any other falsy result that there is no match to
  // show. Testing for falsy here would leave the page loading forever after a failure.
  if (result === undefined) return <Loading />;
  return result ? <Follow result={result} isKept={isKept} /> : <Unavailable />;
}

function Loading() {
  // Grouped as one accessible element, so a screen reader announces the loading once and not each
  // placeholder.
  return (
    <View accessible role="progressbar" aria-label="Chargement du match" style={styles.page}>
      <Skeleton width="100%" height={260} rounded={shape.panel} />
      <Skeleton width="100%" height={120} rounded={shape.panel} />
      <ActivityIndicator aria-hidden color={colors.muted} />
    </View>
  );
}

function Unavailable() {
  return (
    <StateBlock
      icon="live"
      title="Ce match n’est pas disponible"
      text="Le détail du match ne répond pas pour le moment, ou ce n’est pas un match qu’Ivro peut suivre. Réessayez dans un instant."
      actions={<Button variant="line" label="Scores en direct" onPress={leave} />}
    />
  );
}

function leave(): void {
  goBack('/scores');
}

const styles = StyleSheet.create({
  page: { gap: 14 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s3 },
  back: { marginLeft: -8, gap: space.s1 },
  title: { flex: 1 },
});
