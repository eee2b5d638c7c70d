/*
 * Explains how to start channels by voice or from the app icon, in a sheet opened from a settings
 * row. The sheet holds fixed steps for the assistant, then links built from the channels of the
 * week. Pressing a link's button sends its address up to `Links`, which copies it and tells the
 * user how that went.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { clipboard } from '@/platform';
import { useScreenData } from '@/state';
import {
  Button,
  colors,
  fonts,
  Icon,
  List,
  Row,
  RowBody,
  SettingsGroup,
  Sheet,
  space,
  T,
  useToast,
} from '@/ui';
import { LINKED_CHANNELS, type ShortcutLink, shortcutLinks } from './shortcut-links';

const ASSISTANT_STEPS = [
  'Dans l’app Google, ouvrez Paramètres › Assistant Google › Routines, puis « Nouvelle ».',
  'Déclencheur : « Quand je dis… » suivi de votre phrase, par exemple « Mets Canal+ Sport ».',
  'Action : « Ajouter une commande » et tapez « ouvre » suivi d’un lien ci-dessous. Selon le téléphone, une app d’automatisation peut aussi ouvrir le lien.',
  'Sans la voix : appuyez longuement sur l’icône d’Ivro et faites glisser un raccourci sur l’écran d’accueil.',
];

export function ShortcutsSettings() {
  const [isShown, setShown] = useState(false);
  // Shared by the sheet's own closing and its button, so both leave the same state.
  const close = () => setShown(false);

  return (
    <SettingsGroup>
      <List>
        <Row label="Raccourcis" onPress={() => setShown(true)}>
          <Icon name="link" />
          <RowBody
            title="Raccourcis"
            hint="« Mets Canal+ Sport » : vos chaînes à la voix et d’un appui sur l’icône"
          />
          <Icon name="right" size={18} color={colors.muted} />
        </Row>
      </List>
      <Sheet
        visible={isShown}
        title="Raccourcis"
        sub="Appuyez longuement sur l’icône d’Ivro : Reprendre, vos deux chaînes de la semaine, le Direct, Mes envies et les Actus. Pour la voix, un lien suffit."
        onClose={close}
        actions={<Button label="Fermer" variant="light" onPress={close} />}
      >
        <Steps title="Avec Google Assistant (Android)" steps={ASSISTANT_STEPS} />
        <Links />
      </Sheet>
    </SettingsGroup>
  );
}

/**
 * Numbers the steps from 1 by their position. The text serves as the key, so two steps of one list
 * can't be identical.
 */
function Steps({ title, steps }: { title: string; steps: readonly string[] }) {
  return (
    <Block title={title}>
      {steps.map((step, index) => (
        <View key={step} style={styles.step}>
          <T color={colors.accent} style={styles.number}>
            {index + 1}
          </T>
          <T style={styles.grow}>{step}</T>
        </View>
      ))}
    </Block>
  );
}

function Links() {
  const toast = useToast();
  // Until the channels arrive, the empty list stands in, and `shortcutLinks` is still called with
  // it. The links are rebuilt once the data is there.
  const { data: channels = [] } = useScreenData(
    ({ shortcuts }) => shortcuts.weekChannels(LINKED_CHANNELS),
    [],
  );
  // Success and failure are the two arguments of one `then`, so exactly one message follows a
  // copy, and a refused clipboard doesn't leave an unhandled rejection.
  const copy = (url: string) =>
    clipboard.write(url).then(
      () => toast('Lien copié'),
      () => toast('Le lien n’a pas pu être copié.', 'error'),
    );

  return (
    <Block title="Liens à copier">
      <List>
        {shortcutLinks(channels).map((link) => (
          <LinkRow key={link.url} link={link} onCopy={copy} />
        ))}
      </List>
    </Block>
  );
}

/**
 * The address is also selectable, which leaves a way to copy it by hand if the button fails. The
 * button's spoken label includes the address, because otherwise each row would offer the same
 * "Copier" to a screen reader.
 */
function LinkRow({ link: { phrase, url }, onCopy }: { link: ShortcutLink; onCopy: (url: string) => void }) {
  return (
    <Row>
      <View style={styles.grow}>
        <T variant="ui">{`« ${phrase} »`}</T>
        <T variant="smallMeta" muted selectable style={styles.url}>
          {url}
        </T>
      </View>
      <Button small variant="line" label="Copier" aria-label={`Copier ${url}`} onPress={() => onCopy(url)} />
    </Row>
  );
}

/**
 * Gives the steps and the links the same layout, with a title marked as a heading so that screen
 * readers can jump between the two.
 */
function Block({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.block}>
      <T variant="sectionTitle" role="heading">
        {title}
      </T>
      {children}
    </View>
  );
}

/**
 * `grow` sets `minWidth` to 0 so that a long address or step can shrink and wrap within its row
 * instead of pushing its neighbour out. The fixed width of `number` keeps the texts of the steps
 * aligned.
 */
const styles = StyleSheet.create({
  block: { gap: space.s2, marginBottom: space.s4 },
  step: { flexDirection: 'row', gap: space.s2 },
  number: { width: 16, fontWeight: '700' },
  grow: { flex: 1, minWidth: 0 },
  url: { fontFamily: fonts.mono },
});
