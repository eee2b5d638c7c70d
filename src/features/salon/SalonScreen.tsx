/*
 * Puts the salon together: one scene fills the window as a press target, with the top row and the
 * bottom block over it. The list of scenes goes through the rotation, which yields the one to
 * show, and `SceneLayer` passes that one, or the one it replaces, to `SalonSceneView`. A tap acts
 * on the current scene and a long press leaves. Back, a dismissal and the leave button end in the
 * same `leaveSalon`.
 */
import { StatusBar } from 'expo-status-bar';
import { StyleSheet, View } from 'react-native';
import { salonActionLabel } from '@/core/notices';
import { useIsCovered, useNow } from '@/state';
import {
  colors,
  coveredProps,
  haptic,
  heroPalette,
  PressTarget,
  space,
  useBackPress,
  useDismissal,
  useScreenLayout,
  z,
} from '@/ui';
import { BottomBlock, LEAVE_LABEL, TopRow } from './SalonBars';
import { SceneLayer } from './SceneLayer';
import { type SalonSizes, salonSizes } from './salon-sizes';
import { SalonSceneView } from './scenes/SalonSceneView';
import { Backdrop } from './scenes/scene-parts';
import { Sub, Title } from './scenes/scene-text';
import { useSalonRotation } from './useSalonRotation';
import { useSalonScenes } from './useSalonScenes';
import { leaveSalon, useSceneAction } from './useSceneAction';

const CLOCK_MS = 10_000;
const LONG_PRESS_MS = 600;
/** Keeps the title of the empty page larger than its explanation on a phone. */
const MIN_EMPTY_TITLE = 20;

/** What is worth watching right now, one large scene after another. */
export function SalonScreen() {
  const { width, height } = useScreenLayout();
  const sizes = salonSizes(width, height);
  // One clock value goes to the top row and to the scene, so the time, the progress and the
  // minutes left agree with each other.
  const now = useNow(CLOCK_MS);
  const isCovered = useIsCovered();
  // `undefined` means that the scenes are still loading, an empty list that there is nothing to
  // show. `Empty` words the two cases differently, and `BottomBlock` gets an empty list for both.
  const scenes = useSalonScenes();
  const scene = useSalonRotation(scenes);
  const { act, reader } = useSceneAction();
  // While the salon is covered, for instance by the full player, it gives up the back press so
  // that back doesn't close the salon underneath.
  useBackPress(!isCovered, leaveSalon);
  // The channel of a notification may start in the mini player, which the salon hides.
  useDismissal(true, leaveSalon);

  // The order of the children matters: the bars come after the press target and so lie above it,
  // which lets the leave button take its touches before the scene does.
  return (
    <View role="dialog" aria-modal aria-label="Mode salon" style={styles.window} {...coveredProps(isCovered)}>
      <StatusBar style="light" hidden />
      <PressTarget
        role="button"
        aria-label={scene ? salonActionLabel(scene) : LEAVE_LABEL}
        delayLongPress={LONG_PRESS_MS}
        onPress={() => scene && act(scene)}
        onLongPress={() => {
          // The haptic is tied to a scene being there, but a long press leaves either way, also
          // from the empty page.
          if (scene) haptic('select');
          leaveSalon();
        }}
        style={StyleSheet.absoluteFill}
      >
        {scene ? (
          <SceneLayer scene={scene}>
            {(shown) => <SalonSceneView scene={shown} now={now} sizes={sizes} height={height} />}
          </SceneLayer>
        ) : (
          <Empty loading={scenes === undefined} sizes={sizes} />
        )}
      </PressTarget>
      <TopRow now={now} sizes={sizes} onLeave={leaveSalon} />
      <BottomBlock scenes={scenes ?? []} current={scene} sizes={sizes} />
      {reader}
    </View>
  );
}

/**
 * Shown while loading and when there are no scenes; the explanation appears only in the second
 * case. The title is 0.6 of a scene title, so 65 becomes 39, while 26 would give 15.6 and is
 * raised to 20.
 */
function Empty({ loading, sizes }: { loading: boolean; sizes: SalonSizes }) {
  // There is no scene to take a name from, so the palette gets a fixed one and stays the same from
  // loading to empty.
  const palette = heroPalette('ivro-salon');
  return (
    <View style={[styles.empty, { padding: sizes.pad }]}>
      <Backdrop palette={palette} />
      <Title
        text={loading ? 'Le salon se prépare…' : '🌙 Rien à l’antenne pour l’instant'}
        size={Math.max(MIN_EMPTY_TITLE, sizes.title * 0.6)}
        lines={2}
        isCentred
      />
      {!loading && (
        <View style={styles.explanation}>
          <Sub
            text="Les chaînes, les scores et les actus reviennent dès qu’ils ont quelque chose à montrer."
            size={sizes.sub}
            lines={4}
            isCentred
          />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  window: {
    ...StyleSheet.absoluteFill,
    zIndex: z.salon,
    overflow: 'hidden',
    backgroundColor: colors.bg,
    userSelect: 'none',
  },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.s3 },
  explanation: { maxWidth: 520 },
});
