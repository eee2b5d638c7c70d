/*
 * Exposes the browser's host platform on `window`, where a journey can call it. `boot` has to
 * finish before the other calls that use the platform: it creates the platform and hands it to the
 * component, which then shows the video surface and the file button.
 */
import { registerRootComponent } from 'expo';
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createHostPlatform, type HostPlatform, type PlaylistFile } from '@/platform';
import { SCENARIOS, type World } from './contract';
import { watchEngine } from './engine-watch';
import { downloadFilm, playFilm } from './offline-film';

/** What a journey reaches the browser's adapters through. */
const adapterPage = {
  platform: undefined as unknown as HostPlatform,
  picked: undefined as Promise<PlaylistFile | null> | undefined,
  watchEngine,
  downloadFilm: (url: string): Promise<string> => downloadFilm(adapterPage.platform, url),
  playFilm: (id: string): Promise<string[]> => playFilm(adapterPage.platform, id),
  async boot() {
    adapterPage.platform = await createHostPlatform();
    showPlatform(adapterPage.platform);
  },
  run: (title: string, world: World) =>
    SCENARIOS.find((scenario) => scenario.title === title)?.run(adapterPage.platform, world),
};

declare global {
  interface Window {
    adapterPage: typeof adapterPage;
  }
}

/**
 * Does nothing until the first render swaps in the state setter. The same render publishes
 * `adapterPage`, so whoever finds it on `window` can already boot.
 */
let showPlatform = (_: HostPlatform) => {};

function AdapterPage() {
  const [platform, setPlatform] = useState<HostPlatform>();
  showPlatform = setPlatform;
  window.adapterPage = adapterPage;
  if (!platform) return null;
  const pick = () => {
    // The promise is kept rather than awaited, so a journey can supply the file while it is
    // pending.
    adapterPage.picked = platform.pickPlaylistFile();
  };
  return (
    <View style={{ flex: 1 }}>
      <platform.VideoSurface style={{ aspectRatio: 16 / 9 }} />
      <Pressable onPress={pick}>
        <Text style={{ color: 'white', padding: 16 }}>Choisir un fichier</Text>
      </Pressable>
    </View>
  );
}

registerRootComponent(AdapterPage);
