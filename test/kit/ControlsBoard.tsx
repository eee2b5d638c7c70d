/*
 * Lays out the kit's touchable controls in their variants, so that each can be seen and tried on
 * one screen. Sections hold their own state and pass it down as values with change handlers, so
 * pressing something in one section leaves the choices of the others alone. Some controls have no
 * handler and are there for their look only.
 */
import { useState } from 'react';
import { View } from 'react-native';
import {
  Button,
  Chip,
  Field,
  Icon,
  IconButton,
  List,
  PageHead,
  Row,
  RowBody,
  Screen,
  SearchBox,
  Segmented,
  SettingsGroup,
  Switch,
  space,
  Tile,
  useScreenLayout,
  useToast,
} from '@/ui';
import { SheetSpecimen } from './SheetSpecimen';
import { Specimen, Wrap } from './Specimen';

/**
 * The constant assertion keeps the ids as literal types, from which the type of the chosen shelf
 * is derived. An entry added here widens that type by itself and appears in both segmented
 * controls.
 */
const SHELVES = [
  { id: 'favourites', label: 'Favoris', icon: 'heart' },
  { id: 'list', label: 'Ma liste', icon: 'lib' },
  { id: 'history', label: 'Historique', icon: 'clock' },
] as const;

/**
 * The sections sit directly in the screen, and the sheet comes from its own component.
 */
export function ControlsBoard() {
  return (
    <Screen>
      <PageHead title="Commandes" titleEmoji="🎛️" sub="Tout ce qui se touche" />
      <Buttons />
      <SheetSpecimen />
      <Choices />
      <Inputs />
      <Settings />
    </Screen>
  );
}

/**
 * Goes through the button variants, then the kinds of icon button. The disabled button has a
 * handler on purpose: its toast, "Jamais", would appear only if a press got through.
 */
function Buttons() {
  // One function serves both kinds of message: with a single argument it shows a plain toast, and
  // the second argument "error" marks a failure.
  const toast = useToast();
  // Starts pressed, so the filled state of the heart is visible at once; a press flips it.
  const [isFavourite, setFavourite] = useState(true);
  return (
    <Specimen title="Boutons">
      <Wrap>
        <Button label="Regarder" icon="play" onPress={() => toast('Bonne séance')} />
        <Button label="Télécharger" icon="download" variant="ghost" />
        <Button label="Annuler" variant="line" />
        <Button label="Continuer" variant="light" small />
        <Button
          label="Supprimer"
          icon="trash"
          variant="danger"
          small
          onPress={() => toast('La source n’a pas pu être supprimée. Réessayez dans un instant.', 'error')}
        />
        <Button label="Plus tard" variant="text" />
        <Button label="Indisponible" disabled onPress={() => toast('Jamais')} />
      </Wrap>
      <Wrap>
        <IconButton icon="left" label="Retour" />
        <IconButton icon="search" label="Chercher" kind="round" />
        <IconButton
          icon="heart"
          label="Favori"
          kind="round"
          pressedState={isFavourite}
          onPress={() => setFavourite(!isFavourite)}
        />
        <IconButton icon="cc" label="Sous-titres" kind="stage" />
      </Wrap>
    </Specimen>
  );
}

/**
 * Shows single and multiple choice side by side. The controls are told their value and only report
 * presses, so a selection moves when the state here does.
 */
function Choices() {
  // Shared by both segmented controls, so choosing "Historique" in one also moves the other. The
  // second is given the same shelves with the icons taken out.
  const [shelf, setShelf] = useState<(typeof SHELVES)[number]['id']>('favourites');
  // One boolean drives two chips, so exactly one of them is selected at a time. Their counts,
  // 12,480 and 0, show how a long number and a zero are displayed.
  const [isSport, setSport] = useState(false);
  // Independent of the two tiles above it: this tile is marked as multiple and toggles by itself.
  const [hasFrench, setFrench] = useState(true);
  // Holds the id of the chosen tile, "link" or "account". Each tile compares itself with it, so
  // choosing one clears the other.
  const [origin, setOrigin] = useState('link');
  return (
    <Specimen title="Choix" why="Rien ne change tant que l’écran ne l’a pas décidé">
      <Segmented label="Bibliothèque" segments={SHELVES} value={shelf} onChange={setShelf} stretch />
      <Segmented
        label="Sans icônes"
        segments={SHELVES.map(({ id, label }) => ({ id, label }))}
        value={shelf}
        onChange={setShelf}
      />
      <Wrap>
        <Chip label="Toutes" count={12_480} selected={!isSport} onPress={() => setSport(false)} />
        <Chip
          label="Sport"
          note="FR"
          count={0}
          icon="star"
          trailing="down"
          selected={isSport}
          onPress={() => setSport(true)}
        />
      </Wrap>
      <Tile
        title="Lien"
        sub="Une adresse de playlist"
        icon="link"
        selected={origin === 'link'}
        onPress={() => setOrigin('link')}
      />
      <Tile
        title="Compte"
        sub="Serveur, identifiant et mot de passe"
        icon="user"
        selected={origin === 'account'}
        onPress={() => setOrigin('account')}
      />
      <Tile
        title="Français"
        multiple
        trailingCheck
        selected={hasFrench}
        onPress={() => setFrench(!hasFrench)}
      />
    </Specimen>
  );
}

/**
 * The search box is driven by state, while the two fields below keep their own text. The password
 * field has both a hint and an error, to show what the field does when it is given the two
 * together.
 */
function Inputs() {
  const [query, setQuery] = useState('');
  return (
    <Specimen title="Saisie">
      <SearchBox value={query} onChangeText={setQuery} placeholder="Film, série, chaîne…" />
      <View style={{ marginTop: space.s2 }}>
        <Field label="Adresse" placeholder="https://…" hint="Le lien que vous a donné votre fournisseur." />
        <Field
          label="Mot de passe"
          defaultValue="secret"
          secureTextEntry
          hint="Caché"
          error="Ces identifiants sont refusés."
        />
      </View>
    </Specimen>
  );
}

/**
 * Sets its own side padding from the screen layout, as it is not wrapped in a specimen like the
 * sections above.
 */
function Settings() {
  const { pad } = useScreenLayout();
  const [hasHaptics, setHaptics] = useState(true);
  // Drives three things together: the expanded state of the row, its arrow, which points down when
  // open and right when closed, and the extra row, which is not mounted at all while closed.
  const [isOpen, setOpen] = useState(false);
  return (
    <View style={{ paddingHorizontal: pad }}>
      <SettingsGroup title="Réglages" hint="Ils suivent vos appareils.">
        <List>
          <Row>
            <RowBody title="Retour haptique" hint="Une légère vibration quand vous choisissez" />
            <Switch label="Retour haptique" value={hasHaptics} onChange={setHaptics} />
          </Row>
          <Row>
            <RowBody title="Contenus adultes" />
            <Switch label="Contenus adultes" value={false} disabled onChange={setHaptics} />
          </Row>
          <Row label="Diagnostic" expanded={isOpen} onPress={() => setOpen(!isOpen)}>
            <Icon name="pulse" />
            <RowBody title="Diagnostic" hint="Les 400 derniers événements" />
            <Icon name={isOpen ? 'down' : 'right'} size={16} />
          </Row>
          {isOpen && (
            <Row>
              <RowBody title="Tout va bien" />
            </Row>
          )}
        </List>
      </SettingsGroup>
    </View>
  );
}
