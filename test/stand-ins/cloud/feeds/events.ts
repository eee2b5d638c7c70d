/*
 * Builds the list of outings around a place: one coming date for each known show, plus home
 * matches of the main town's clubs. It first settles which towns belong to the place, then spreads
 * the shows over them, and cuts by distance last. Towns, dates and venues are drawn from dice
 * seeded with names, so the same place gets the same programme on every call until a date passes.
 */
import { pictureUrl } from '@test/stand-ins/cloud/web/pictures';
import { pageUrl, SITES, slugOf } from '@test/stand-ins/cloud/web/sites';
import { fixturesBetween } from '@test/stand-ins/fixtures';
import { parisDay, parisTime } from '@test/stand-ins/paris-time';
import { Dice, hashText } from '@test/stand-ins/random';
import { DAY_MS } from '@/core/base';
import { CITY_ROWS } from '@/core/cloud/events/city-rows';
import { distanceKm, type Point } from '@/core/cloud/events/geography';
import { MATCH_DAY, SHOWS, type Show } from './shows';

/** The service looks a little further than it is asked to, and leaves the exact cut to the app. */
const MARGIN_KM = 15;
/** The towns that count for a place, whatever the radius: a show doesn't move when the radius changes. */
const AREA_KM = 110;
/**
 * Within this distance a town counts as the place's own.
 */
const CENTRE_KM = 12;
const MAX_MATCHES = 2;

type Town = Point & { name: string };

/**
 * Keeps the order of the table, which the choice of the centre depends on.
 */
const TOWNS = CITY_ROWS.map(([name, , lat, lng]): Town => ({ name, lat, lng }));

export function eventsDocument(place: Point, radiusKm: number, now: number) {
  // Uses AREA_KM and not the radius, so that widening the search adds events without moving those
  // already shown. If no town is within CENTRE_KM, the first of the area in table order becomes
  // the centre, not the nearest.
  const area = TOWNS.filter((town) => distanceKm(place, town) <= AREA_KM);
  // Large towns come first in the table.
  const centre = area.find((town) => distanceKm(place, town) <= CENTRE_KM) ?? area[0];
  // A place with no town within 110 km has no centre and gets an empty list.
  const events = centre
    ? [...SHOWS.map((show) => showEvent(show, centre, area, now)), ...matchEvents(centre, now)]
    : [];
  // The cut measures to the venue, not to the town: a radius of 30 keeps venues up to 45 km away.
  return {
    generatedAt: now,
    radiusKm,
    events: events.filter(({ venue }) => distanceKm(place, venue) <= radiusKm + MARGIN_KM),
  };
}

function showEvent(show: Show, centre: Town, area: readonly Town[], now: number) {
  const { kind, title, performers, clock, everyDays, priceFrom, major, motif } = show;
  // The seed leaves out the time, so town and rhythm stay fixed from day to day. A major show
  // skips the chance roll, and the order of the draws matters for the rest.
  const dice = new Dice(hashText(title), hashText(centre.name));
  const town = major || dice.chance(0.45) ? centre : dice.pick(area);
  const phase = dice.whole(0, everyDays - 1);
  // The first day from today on that leaves the remainder phase when divided by everyDays. With
  // today 100, everyDays 7 and phase 3, 97 / 7 rounds up to 14, giving 98 + 3 = 101. Today itself
  // counts, whatever the hour.
  const day = Math.ceil((parisDay(now) - phase) / everyDays) * everyDays + phase;
  // The day is part of the id, so each performance has its own and keeps it until the next one
  // takes over.
  return {
    id: `${slugOf(title)}-${slugOf(town.name)}-${day}`,
    kind,
    title,
    performers,
    venue: venueIn(town, show.venue),
    startsAt: new Date(parisTime(day, clock)).toISOString(),
    url: pageUrl('billets', title),
    image: motif && pictureUrl(motif, title),
    priceFrom,
    major,
    source: SITES.billets.name,
  };
}

/** The next home matches of the town's clubs, which the score service knows too. */
function matchEvents(town: Town, now: number) {
  // Looks ten days ahead. A club belongs to the town if either of its names contains the town's
  // name, and the first two matches in the order of the fixtures are kept.
  return fixturesBetween(now, now + 10 * DAY_MS)
    .filter(({ home }) => `${home.name} ${home.guideName}`.includes(town.name))
    .slice(0, MAX_MATCHES)
    .map(({ id, competition, home, away, kickOff }) => ({
      id: `match-${id}`,
      kind: 'sport',
      title: `${home.guideName} – ${away.guideName}`,
      performers: [home.name, away.name],
      venue: venueIn(town, 'Grand Stade'),
      startsAt: new Date(kickOff).toISOString(),
      url: pageUrl('billets', MATCH_DAY.title),
      image: pictureUrl(MATCH_DAY.motif, id),
      priceFrom: 20,
      major: true,
      source: 'ESPN',
      matchId: `espn:${competition.espnSport}/${competition.league}:${id}`,
    }));
}

function venueIn({ name: city, lat, lng }: Town, name: string) {
  // Seeded with the venue's name alone, so a venue stays put between calls. A shift of 0.02
  // degrees of latitude is about 2 km, and the same name gets the same shift in every town.
  const dice = new Dice(hashText(name));
  return { name, city, lat: lat + dice.between(-0.02, 0.02), lng: lng + dice.between(-0.03, 0.03) };
}
