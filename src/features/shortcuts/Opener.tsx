/*
 * Opens what a link or quick action asks for, showing a spinner meanwhile. It passes through
 * `door` first, then hands over to `openShortcut` with the app, a way to replace the route and a
 * test of whether the screen is still shown. Any failure on the way leads to the home page with a
 * message.
 */
import { router } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { door, useApp, useLogger } from '@/state';
import { colors, Screen, space, T, useToast } from '@/ui';
import { openShortcut, type Shortcut } from './open-shortcut';

/** The screen for links and quick actions that play something. It replaces itself at once. */
export function Opener({ chaine, reprendre }: Shortcut) {
  const app = useApp();
  const toast = useToast();
  const logger = useLogger();

  // An effect event, so the effect below can run once per mount and still use the current app and
  // toast.
  const open = useEffectEvent((isWanted: () => boolean) => {
    const replace = (route: string) => router.replace(route);
    door
      .enter()
      .then(() => openShortcut({ chaine, reprendre }, { ...app, replace, toast, isWanted }))
      .catch((error: unknown) => {
        logger.warn('shortcut_not_opened', { error });
        replace('/');
        toast('Ce raccourci n’a pas pu s’ouvrir.', 'error');
      });
  });
  useEffect(() => {
    let isShown = true;
    // Passes a function, not a boolean: the opening takes time, and it must be able to learn later
    // that the screen has gone.
    open(() => isShown);
    return () => {
      isShown = false;
    };
  }, []);

  return (
    <Screen>
      <View aria-live="polite" style={styles.column}>
        <ActivityIndicator aria-hidden color={colors.muted} />
        <T variant="meta" muted>
          {chaine === undefined ? 'Ouverture…' : 'Recherche de la chaîne…'}
        </T>
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  column: { minHeight: 320, alignItems: 'center', justifyContent: 'center', gap: space.s3 },
});
