/*
 * Builds the programmes of one channel for any span of time, from its daily grid and the day's
 * matches. `blocksOf` lays out a sorted row of start times, in which a match pushes aside the
 * blocks around it; `scheduleOf` ends each block where the next begins; `fill` cuts a block into
 * programmes and `announce` words a match. Chance is seeded with the channel and the start of the
 * block, so nothing is stored and the same question gets the same answer.
 */
import { type Fixture, fixturesBetween } from '@test/stand-ins/fixtures';
import type { Programme } from '@test/stand-ins/offer';
import { parisDay, parisTime } from '@test/stand-ins/paris-time';
import { cycleThrough, Dice, hash, hashText } from '@test/stand-ins/random';
import { DAY_MS, MINUTE_MS } from '@/core/base';
import { gridOf, type Kind } from './grids';
import type { Channel } from './lineup';
import { SHOWS } from './shows';
import { filmAt, personAt, plotOf, seriesAt } from './works';

const STEP_MS = 5 * MINUTE_MS;
const BUILD_UP_MS = 10 * MINUTE_MS;
/** Less than this is left to no programme beside a match. */
const SHORTEST_BLOCK_MS = 20 * MINUTE_MS;
/** The guide's films and series are among the first of the catalogue. */
const FILMS_AIRED = 300;
const SERIES_AIRED = 60;
const PRIME_KINDS = ['film', 'series', 'film', 'variety', 'film', 'documentary'] as const;

/**
 * A string is a kind still to be filled, an object is a match to be announced; `scheduleOf` tells
 * them apart by that alone. The end is not kept, because it is the start of the next block.
 */
type Block = { start: number; content: Kind | Fixture };
type Draft = Omit<Programme, 'start' | 'stop'> & { minutes: number };

/** The programmes that touch the span, without gap or overlap. A programme is the same whatever the span. */
export function scheduleOf(channel: Channel, from: number, to: number): Programme[] {
  // The wider span gives true neighbours to the blocks at both edges. Asking for the bare span
  // could cut a block short, and other programmes would come out.
  const blocks = blocksOf(channel, from - 2 * DAY_MS, to + 2 * DAY_MS);
  return blocks
    .flatMap(({ start, content }, index) => {
      // The very last block has no next one and gets no length, but it lies beyond `to` and is
      // dropped.
      const stop = blocks[index + 1]?.start ?? start;
      if (stop <= from || start >= to) return [];
      return typeof content === 'string'
        ? fill(channel, content, start, stop)
        : [{ ...announce(content, channel), start, stop }];
    })
    .filter(({ start, stop }) => stop > from && start < to);
}

function blocksOf(channel: Channel, from: number, to: number): Block[] {
  const grid = Object.entries(gridOf(channel));
  const blocks: Block[] = [];
  for (let day = parisDay(from); day <= parisDay(to); day++) {
    for (const [clock, content] of grid) blocks.push({ start: parisTime(day, clock), content });
  }
  const matches = fixturesBetween(from, to).filter(({ channels }) => channels.includes(channel.name));
  // For a match from 21:00 to 22:55, blocks that start after 20:30 and before 23:15 go. One at
  // 20:30 stays and has 20 minutes until the match takes over at 20:50; sport follows from 23:00
  // to the next block kept.
  const givesWay = ({ start }: Block) =>
    matches.some(
      ({ kickOff, end }) =>
        start > kickOff - BUILD_UP_MS - SHORTEST_BLOCK_MS && start < end + SHORTEST_BLOCK_MS,
    );
  return [
    ...blocks.filter((block) => !givesWay(block)),
    ...matches.flatMap((match): Block[] => [
      { start: match.kickOff - BUILD_UP_MS, content: match },
      { start: match.end + STEP_MS, content: 'sport' },
    ]),
  ].sort((a, b) => a.start - b.start);
}

function fill(channel: Channel, kind: Kind, from: number, to: number): Programme[] {
  const channelSeed = hashText(channel.name);
  // The draws come in a fixed order through the whole block, so one draw more or less changes all
  // that follow it. This is also why a block is filled from its start even when the span begins in
  // its middle.
  const dice = new Dice(channelSeed, from / MINUTE_MS);
  const aired = kind === 'prime' ? dice.pick(PRIME_KINDS) : kind;
  // A channel has the same shows at the same time every day, except in prime time.
  const midnight = parisTime(parisDay(from), '00:00');
  const habit = hash(channelSeed, (kind === 'prime' ? from : from - midnight) / MINUTE_MS);
  const programmes: Programme[] = [];
  for (let start = from; start < to; ) {
    const { minutes, ...draft } = draftOf(aired, dice, habit, programmes.length);
    // Must come out above zero, or `start` would stand still and the loop would not end.
    const length = Math.ceil((minutes * MINUTE_MS) / STEP_MS) * STEP_MS;
    // What would be left for half a programme goes to this one.
    const stop = to - start < length * 1.5 ? to : start + length;
    programmes.push({ ...draft, start, stop });
    start = stop;
  }
  return programmes;
}

function draftOf(kind: Exclude<Kind, 'prime'>, dice: Dice, habit: number, position: number): Draft {
  if (kind === 'film') {
    // The film comes from the dice and not from `habit`, so the same slot shows another one from
    // day to day.
    const { title, year, director, cast, plot, minutes } = filmAt(dice.whole(0, FILMS_AIRED));
    const description = `${plot} Film de ${director} (${year}), avec ${cast.slice(0, 2).join(' et ')}.`;
    return { title, category: 'Film', description, minutes };
  }
  if (kind === 'series') {
    // Three episodes in a row come from one series before the next takes over: positions 0 to 2,
    // then 3 to 5.
    const { title, genre, minutes } = seriesAt((habit + Math.floor(position / 3)) % SERIES_AIRED);
    const description = `Saison ${(habit % 3) + 1}, épisode ${dice.whole(1, 10)}. ${plotOf(genre, dice)}`;
    return { title, category: 'Série', description, minutes };
  }
  const { titles, category, descriptions, minutes } = SHOWS[kind];
  const description = dice.pick(descriptions).replace('#', personAt((habit + position) % 600));
  return {
    title: cycleThrough(titles, habit + position),
    category,
    description,
    minutes: dice.pick(minutes),
  };
}

/** Each channel words a match in its own way. */
function announce({ competition, home, away, channels }: Fixture, channel: Channel): Omit<Draft, 'minutes'> {
  const { label, category } = competition;
  const wordings = [
    `${label} : ${home.guideName} - ${away.guideName}`,
    `${category} : ${home.guideName} / ${away.guideName} (${label})`,
  ];
  return {
    title: cycleThrough(wordings, channels.indexOf(channel.name)),
    category,
    description: `${label}. ${home.guideName} reçoit ${away.guideName}, en direct. Commentaires de ${personAt(hashText(channel.name) % 600)}.`,
  };
}
