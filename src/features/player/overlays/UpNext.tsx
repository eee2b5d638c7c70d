/*
 * Shows a card over the player when an episode runs out: the offer of the next one with its
 * countdown, or a notice that the series has ended. An offer wins when both are given, and with
 * neither the card isn't mounted at all. The countdown isn't run here: secondsLeft arrives with
 * the offer and is only drawn, while the notice keeps a timer of its own. Both share one frame,
 * which places itself by the safe area, the stage's height and the foot of the controls.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { UP_NEXT_SECONDS, type UpNextOffer, upNextEpisodeLabel } from '@/core/playback';
import { stageStyles, useIsShortStage } from '@/features/player/stage-look';
import { Button, Progress, radius, stage, Text, useLiveRegion, useSafeInsets, useScreenLayout } from '@/ui';

const SERIES_END_DISMISS_MS = 10_000;
const MARGIN = 16;
const MAX_WIDTH = 380;
/**
 * The least rise above the safe area on a tall stage. With an inset of 34 the card sits at 184,
 * and controls 200 high push it up to 216.
 */
const RISE = 150;
const RISE_ON_SHORT_STAGE = 108;

type UpNextProps = {
  offer: UpNextOffer | null;
  seriesEnded: boolean;
  /** 0 while the controls are hidden. */
  footHeight: number;
  onLaunch(): void;
  onCancel(): void;
  onDismiss(): void;
};

export function UpNext({ offer, seriesEnded, footHeight, onLaunch, onCancel, onDismiss }: UpNextProps) {
  if (!offer && !seriesEnded) return null;
  // The countdown is left out: it would be heard every second.
  const spoken = offer ? `Épisode suivant, ${upNextEpisodeLabel(offer.item)}` : 'Série terminée';
  return (
    <Card spoken={spoken} footHeight={footHeight}>
      {offer ? (
        <NextEpisode offer={offer} onLaunch={onLaunch} onCancel={onCancel} />
      ) : (
        <SeriesEnded onDismiss={onDismiss} />
      )}
    </Card>
  );
}

type CardProps = { spoken: string; footHeight: number; children: ReactNode };

function Card({ spoken, footHeight, children }: CardProps) {
  const { width } = useScreenLayout();
  const safe = useSafeInsets();
  // Where the controls lift it, it stays: as they leave, a finger may be on its way to a button.
  const [lift, setLift] = useState(footHeight);
  // Set during the render, so React draws again with the new value before it commits. The strict
  // comparison ends that loop. Heights of 0, 90 and 0 leave lift at 90.
  if (footHeight > lift) setLift(footHeight);
  // In landscape there is no room above the titles, so it goes beside them, above the scrub bar.
  const bottom = useIsShortStage()
    ? safe.bottom + RISE_ON_SHORT_STAGE
    : Math.max(safe.bottom + RISE, lift + MARGIN);
  // A screen 360 wide gives a card of 328, one 800 wide stops at 380.
  const place = {
    right: safe.right + MARGIN,
    bottom,
    width: Math.min(MAX_WIDTH, width - 2 * MARGIN),
  };
  return (
    <View aria-live={useLiveRegion(spoken)} style={[stageStyles.card, styles.card, place]}>
      {children}
    </View>
  );
}

function NextEpisode({
  offer,
  onLaunch,
  onCancel,
}: {
  offer: UpNextOffer;
  onLaunch(): void;
  onCancel(): void;
}) {
  const { item, secondsLeft } = offer;
  // Rounded to hundredths: in a countdown of 15, 7 seconds left would give 0.47.
  const share = Math.round((secondsLeft / UP_NEXT_SECONDS) * 100) / 100;
  return (
    <>
      <Text style={stageStyles.kicker}>Épisode suivant</Text>
      <Text numberOfLines={2} style={[stageStyles.heading, styles.title]}>
        {upNextEpisodeLabel(item)}
      </Text>
      <Text aria-label={`Lancement dans ${secondsLeft} secondes`} style={stageStyles.note}>
        {`Lancement dans ${secondsLeft} s`}
      </Text>
      <View aria-hidden>
        <Progress value={share} height={3} track={stage.scrubTrack} fill={stage.white} />
      </View>
      <View style={styles.buttons}>
        <Button label="Lancer maintenant" variant="light" small onStage onPress={onLaunch} />
        <Button label="Annuler" variant="ghost" small onStage onPress={onCancel} />
      </View>
    </>
  );
}

function SeriesEnded({ onDismiss }: { onDismiss(): void }) {
  // Reaches the newest onDismiss without being a dependency, so a parent that passes a new
  // function on each render doesn't start the ten seconds again.
  const dismiss = useEffectEvent(onDismiss);
  useEffect(() => {
    const timer = setTimeout(() => dismiss(), SERIES_END_DISMISS_MS);
    // An offer that replaces the notice unmounts it, and onDismiss must not come after that.
    return () => clearTimeout(timer);
  }, []);

  return (
    <>
      <Text style={[stageStyles.heading, styles.title]}>Série terminée</Text>
      <Text style={stageStyles.note}>Vous avez vu le dernier épisode.</Text>
      <View style={styles.buttons}>
        <Button label="Fermer" variant="ghost" small onStage onPress={onDismiss} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: { position: 'absolute', gap: 6, padding: 16, borderRadius: radius.lg, backgroundColor: stage.logoBg },
  title: { fontSize: 19, lineHeight: 25 },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 8 },
});
