/*
 * Shows the health notice of a source on the home page, with advice that depends on what the app's
 * own player is doing. The notice comes from the sourceHealth service, the source in use from the
 * player's state, and the hidden texts from a store shared by the whole module. The banner draws
 * nothing without a notice or once its text is hidden.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PlayerState } from '@/core/playback';
import {
  createValueStore,
  holdsConnection,
  navigate,
  useApp,
  usePlayerSelector,
  useScreenData,
} from '@/state';
import { Button, colors, Icon, IconButton, PressTarget, radius, semantic, T } from '@/ui';
import { Banner } from './Banner';
import { bannerAdvice } from './banner-copy';

/** The texts of the notices that the user has hidden since the app started. */
const dismissed = createValueStore<readonly string[]>([]);

export function SourceHealthBanner() {
  const { player } = useApp();
  const { data: notice } = useScreenData(({ sourceHealth }) => sourceHealth.homeNotice(), [], {
    keepWhenLocked: true,
  });
  const heldSourceId = usePlayerSelector(sourceInUse);
  const hiddenTexts = useSyncExternalStore(dismissed.subscribe, dismissed.get);
  if (!notice || hiddenTexts.includes(notice.text)) return null;

  const { text, kind, severity, sourceId } = notice;
  // The action is offered only when the player streams from the very source of the notice. Without
  // an action, the strip shows an arrow to the sources instead.
  const { hint, action } = bannerAdvice(kind, heldSourceId === sourceId);
  // The store outlives the component, so a hidden text stays hidden after the page is left. A
  // notice with another wording appears again.
  const dismiss = () => dismissed.set([...hiddenTexts, text]);

  return (
    <Banner>
      <PressTarget
        role="link"
        aria-label={text}
        accessibilityHint="Ouvre vos sources"
        onPress={() => navigate('/sources')}
        style={styles.link}
      >
        <View style={[styles.dot, { backgroundColor: severity === 'bad' ? semantic.live : semantic.warn }]} />
        <View style={styles.texts}>
          <T variant="ui" numberOfLines={2} style={styles.text}>
            {text}
          </T>
          {hint ? (
            <T variant="smallMeta" muted>
              {hint}
            </T>
          ) : null}
        </View>
        {!action && <Icon name="right" size={16} color={colors.muted} />}
      </PressTarget>
      {action === 'stop-playback' && (
        <Button
          small
          variant="line"
          label="Arrêter l’autre lecture"
          onPress={() => {
            // The banner goes at once, without waiting for the player to stop.
            void player.stop();
            dismiss();
          }}
        />
      )}
      {kind === 'connections' && <IconButton icon="x" label="Masquer ce message" onPress={dismiss} />}
    </Banner>
  );
}

/**
 * Null when the player holds no connection, even if its state still names a source.
 */
function sourceInUse(state: PlayerState): string | null {
  return holdsConnection(state) ? state.variantSourceId : null;
}

const styles = StyleSheet.create({
  link: { flexDirection: 'row', alignItems: 'center', flexGrow: 1, flexBasis: 220, gap: 10, minHeight: 32 },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
  texts: { flex: 1, gap: 2 },
  text: { fontSize: 13.5 },
});
