/*
 * Shows the page to a player who has no room yet: a short pitch, the scoring rules and two
 * buttons. It holds no state; both buttons only call back to the parent, which opens the matching
 * sheet.
 */
import { StyleSheet, View } from 'react-native';
import { Button, displayBold, space, T } from '@/ui';
import { Rules } from './Rules';

/**
 * Rules is drawn without a family, so the football and rugby scale is the one shown here.
 */
export function PicksIntro({ onCreate, onJoin }: { onCreate(): void; onJoin(): void }) {
  return (
    <View style={styles.intro}>
      <T aria-hidden style={styles.trophy}>
        🏆
      </T>
      <T role="heading" style={styles.title}>
        Qui connaît le mieux le foot ?
      </T>
      <T muted style={styles.centred}>
        Pronostique le score avant le coup d’envoi, compare avec tes amis, grimpe au classement du salon.
        C’est gratuit : aucun argent, aucune mise, juste la fierté.
      </T>
      <Rules />
      <Button icon="plus" label="Créer un salon" onPress={onCreate} />
      <Button variant="line" icon="link" label="Rejoindre un salon" onPress={onJoin} />
      <T variant="smallMeta" muted style={[styles.centred, styles.note]}>
        Seuls ton pseudo et tes scores sont partagés avec ton salon : jamais ton abonnement, ta position ni
        ton nom.
      </T>
    </View>
  );
}

/**
 * In the title, displayBold is spread first, so that the size and line height after it win.
 */
const styles = StyleSheet.create({
  intro: { alignSelf: 'center', width: '100%', maxWidth: 520, gap: space.s3 },
  trophy: { fontSize: 52, lineHeight: 64, textAlign: 'center' },
  title: { ...displayBold, fontSize: 22, lineHeight: 28, textAlign: 'center' },
  centred: { marginBottom: space.s1, textAlign: 'center' },
  note: { lineHeight: 18 },
});
