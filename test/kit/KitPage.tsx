/*
 * Wraps one board at a time in the providers and puts a dock of buttons over it. The address picks
 * the first board; after that a press on the dock changes only React state, so the address stays
 * as it was and a reload returns to the board it names. Boards are different component types, so
 * switching unmounts the old one and its local state is lost.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  AmbientBackdrop,
  AmbientProvider,
  ContentInsetsProvider,
  GlassScope,
  GlassSurface,
  GlassTarget,
  IconButton,
  LayerProvider,
  LayoutProvider,
  radius,
  ToastProvider,
} from '@/ui';
import { BehaviourBoard } from './BehaviourBoard';
import { ControlsBoard } from './ControlsBoard';
import { DrawingsBoard } from './DrawingsBoard';
import { GridBoard } from './GridBoard';
import { MediaBoard } from './MediaBoard';
import { StatesBoard } from './StatesBoard';

/**
 * Drives both the board lookup and the dock buttons, in this order; the first entry is also the
 * fallback. Paths must be unique, since they serve as React keys and mark the pressed button.
 */
const BOARDS = [
  { path: '/', label: 'Médias', icon: 'home', Board: MediaBoard },
  { path: '/controls', label: 'Commandes', icon: 'quality', Board: ControlsBoard },
  { path: '/drawings', label: 'Dessins', icon: 'sparkles', Board: DrawingsBoard },
  { path: '/states', label: 'États', icon: 'empty', Board: StatesBoard },
  { path: '/grid', label: 'Grille', icon: 'grid', Board: GridBoard },
  { path: '/behaviour', label: 'Comportements', icon: 'pulse', Board: BehaviourBoard },
] as const;

/**
 * Read once when the module loads, and compared with the whole query: "?pointer" gives mac, while
 * "?pointer&x" gives android.
 */
const FORM_FACTOR = location.search === '?pointer' ? 'mac' : 'android';
const INSETS = { top: 28, bottom: 110 };

/** The whole kit, to look at and to test. Its first board is the one the address names. */
export function KitPage() {
  const [current, setCurrent] = useState(location.pathname);
  // A path that matches no entry shows the first board. The capital in Board matters: JSX would
  // take a lowercase name for a host element.
  const { Board } = BOARDS.find(({ path }) => path === current) ?? BOARDS[0];

  return (
    <LayoutProvider formFactor={FORM_FACTOR}>
      <ToastProvider>
        <AmbientProvider>
          <LayerProvider>
            <GlassScope>
              <GlassTarget style={styles.window}>
                <AmbientBackdrop />
                <ContentInsetsProvider value={INSETS}>
                  <Board />
                </ContentInsetsProvider>
              </GlassTarget>
              <View style={styles.dockPlace}>
                <GlassSurface elevation="float" style={styles.dock}>
                  {BOARDS.map(({ path, label, icon }) => (
                    <IconButton
                      key={path}
                      icon={icon}
                      label={label}
                      pressedState={path === current}
                      onPress={() => setCurrent(path)}
                    />
                  ))}
                </GlassSurface>
              </View>
            </GlassScope>
          </LayerProvider>
        </AmbientProvider>
      </ToastProvider>
    </LayoutProvider>
  );
}

/**
 * The dock's strip spans the full width above the board, so box-none lets presses beside the dock
 * reach the content underneath.
 */
const styles = StyleSheet.create({
  window: { flex: 1 },
  dockPlace: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 18,
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  dock: { flexDirection: 'row', gap: 4, padding: 7, borderRadius: radius.pill },
});
