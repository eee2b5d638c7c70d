/*
 * Lets the user set where events are searched: a city found by name, the device's position, or a
 * new radius. Each change is saved through useEventsSettings, and the picker shows the settings
 * that come back from it. Just the search text and the busy flag live here. Failed saves share one
 * message, while a refused or missing position has its own.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { failureCopy } from '@/core/base';
import { EVENT_RADII_KM, type EventPlace, searchCities } from '@/core/cloud';
import { Note } from '@/features/news';
import { useFailureReport } from '@/state';
import {
  Button,
  colors,
  Icon,
  isActive,
  List,
  PressTarget,
  SearchBox,
  Segmented,
  space,
  T,
  useToast,
} from '@/ui';
import { radiusLabel } from './event-copy';
import { useEventsSettings } from './useEventsSettings';

/**
 * Segment ids are text, so each radius is written with String, as is the current value below. A
 * radius of 50 has the id "50", and chooseRadius looks the number up again from it.
 */
const RADII = EVENT_RADII_KM.map((km) => ({ id: String(km), label: radiusLabel(km) }));

/**
 * Keyed by the outcomes of locate other than "ok", so the outcome itself picks the message.
 */
const POSITION_FAILURES = {
  denied: 'Position refusée : choisissez plutôt votre ville.',
  unavailable: 'Position indisponible pour le moment : choisissez votre ville.',
};

/** `onChosen` is called after a new city or position, but not after a new radius. */
export function PlacePicker({ onChosen }: { onChosen?(): void }) {
  const { settings, isLoaded, save, locate } = useEventsSettings();
  const toast = useToast();
  const showFailure = useFailureReport()('events_place_not_saved', failureCopy('storage').title);
  const [query, setQuery] = useState('');
  const [isLocating, setLocating] = useState(false);
  // No city is offered until the stored settings are loaded, because choosing one saves a copy of
  // them with the new place.
  const matches = isLoaded ? searchCities(query) : [];
  const { place, useDevice } = settings;

  // The field and the keyboard are cleared at once, but onChosen waits for the save, so the picker
  // doesn't close on a choice that failed to be stored.
  function chooseCity(city: EventPlace) {
    setQuery('');
    Keyboard.dismiss();
    // The spread keeps the radius. useDevice has to be turned off as well, or the chosen city
    // would still be marked as the device's position.
    save({ ...settings, place: city, useDevice: false }).then(() => onChosen?.(), showFailure);
  }

  function chooseRadius(id: string) {
    const radiusKm = EVENT_RADII_KM.find((km) => String(km) === id);
    // Skipped before loading, when the copy might not hold the stored place, and for an id that
    // matches no radius.
    if (isLoaded && radiusKm) save({ ...settings, radiusKm }).catch(showFailure);
  }

  // The flag disables the button, so a second search can't start during the first. Both outcomes
  // and a failure are handled in the middle step, so the last one runs after each of them and
  // frees the button.
  function choosePosition() {
    setLocating(true);
    void locate()
      .then(
        (outcome) => (outcome === 'ok' ? onChosen?.() : toast(POSITION_FAILURES[outcome], 'error')),
        showFailure,
      )
      .then(() => setLocating(false));
  }

  // Cities are keyed by name and sub together, as two places can share a name.
  return (
    <View style={styles.picker}>
      {place && (
        <View style={styles.current}>
          <Icon name={useDevice ? 'compass' : 'globe'} size={18} color={colors.accent} />
          <T variant="ui" style={styles.shrunk}>
            {place.sub ? `${place.name} · ${place.sub}` : place.name}
          </T>
        </View>
      )}
      <SearchBox
        dense
        label="Chercher ma ville"
        placeholder="Ma ville : Lyon, Lille, Genève, Montréal…"
        value={query}
        onChangeText={setQuery}
      />
      {matches.length > 0 && (
        <List>
          {matches.map((city) => (
            <CityRow key={`${city.name}, ${city.sub}`} city={city} onPress={() => chooseCity(city)} />
          ))}
        </List>
      )}
      <View style={styles.options}>
        <Button
          small
          variant="line"
          icon="compass"
          label={isLocating ? 'Recherche…' : 'Autour de moi'}
          disabled={isLocating}
          onPress={choosePosition}
        />
        <Segmented label="Rayon" segments={RADII} value={String(settings.radiusKm)} onChange={chooseRadius} />
      </View>
      <Note text="Ivro n’envoie que le centre de la ville, ou votre position arrondie à une dizaine de kilomètres sur l’appareil. Rien n’est gardé ailleurs. Au Canada et aux États-Unis, votre ville règle aussi les médias d’Actus : Radio-Canada, La Presse, Le Devoir, TVA, NPR, CBS…" />
    </View>
  );
}

/**
 * The spoken label gives the name and the area in full, even when the area is cut to one line on
 * screen.
 */
function CityRow({ city: { name, sub }, onPress }: { city: EventPlace; onPress(): void }) {
  return (
    <PressTarget
      role="button"
      aria-label={`${name}, ${sub}`}
      onPress={onPress}
      style={(state) => [styles.city, isActive(state) && styles.activeCity]}
    >
      <T variant="ui">{name}</T>
      <T variant="meta" muted numberOfLines={1} style={styles.shrunk}>
        {sub}
      </T>
    </PressTarget>
  );
}

/**
 * The negative outline offset draws the outline inside the row, where neighbouring rows can't
 * cover it.
 */
const styles = StyleSheet.create({
  picker: { gap: space.s3 },
  current: { flexDirection: 'row', alignItems: 'center', gap: space.s2 },
  shrunk: { flexShrink: 1 },
  options: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s3 },
  city: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s3,
    minHeight: 48,
    paddingHorizontal: space.s4,
    outlineOffset: -2,
  },
  activeCity: { backgroundColor: colors.fgSoft },
});
