/*
 * Runs random sequences of user actions, engine events and waits against a player on a scripted
 * engine, and checks the same rules after each step. A sequence depends only on its seed, so a
 * failure can be repeated. `faultOf` plays one on a fresh rig and returns the first broken rule as
 * text, or null. When a seed fails, `shorten` replays it with steps left out until a small
 * sequence remains for the report, in the form that `KEPT_SEQUENCES` takes.
 */
import { ANSWER_DELAY_MS, type Answer } from '@test/support/scripted-engine';
import { createTestPlayer, requestOf, variantAt } from '@test/support/test-player';
import { expect, test } from 'vitest';

/**
 * With 50 steps each this makes 500,000 steps in a single test, hence its own timeout of 120
 * seconds.
 */
const SEQUENCES = 10_000;
const STEPS = 50;
const LENGTH_MS = 1_000_000;

const channel = requestOf('live', 'ch', 'live/{{u}}/{{p}}/1.ts', variantAt('{{u}}.ts', 'lost'), 'b.m3u8');
const film = { ...requestOf('movie', 'film', 'a.mp4', 'b.ts'), startAtMs: 5000 };
const episode = requestOf('series-episode', 'e1', 'e.mkv');

type Rig = ReturnType<typeof createTestPlayer>;
type Move = (rig: Rig) => unknown;

/**
 * Kept apart from the engine moves because a listener may make only these. `void` stops `faultOf`
 * from waiting for the promise, so the next step can land while an item is still opening.
 */
const USER_MOVES = {
  playChannel: ({ player }) => void player.play(channel),
  playFilm: ({ player }) => void player.play(film, 'mini'),
  playEpisode: ({ player }) => void player.play(episode),
  playNothing: ({ player }) => void player.play(requestOf('live', 'locked')),
  otherVersion: ({ player }) => void player.playVariant(film, 'b.ts'),
  retry: ({ player }) => void player.retry(),
  stop: ({ player }) => player.stop(),
  togglePause: ({ player }) => player.togglePause(),
  seek: ({ player }) => player.seekBy(-10_000),
  // 0.05 minutes are 3 seconds, so one `wait6s` runs past the timer and one `wait1s` does not.
  sleepSoon: ({ player }) => player.setSleepTimer({ kind: 'minutes', minutes: 0.05 }),
  sleepAtEnd: ({ player }) => player.setSleepTimer({ kind: 'item-end' }),
  cancelSleep: ({ player }) => player.cancelSleepTimer(),
  launchNext: ({ player }) => void player.launchUpNext(),
  cancelNext: ({ player }) => player.cancelUpNext(),
} satisfies Record<string, Move>;

const MOVES = {
  ...USER_MOVES,
  fail: ({ engine }) => engine.fail('network'),
  crash: ({ engine }) => engine.fail('unknown'),
  loseSound: ({ engine }) => engine.fail('undecodable'),
  refuseOtherSound: ({ engine }) => engine.fail('reopening-refused'),
  stall: ({ engine }) => engine.stall(),
  recover: ({ engine }) => engine.recover(),
  end: ({ engine }) => engine.end(),
  tick: ({ engine }) => engine.tick(60_000, LENGTH_MS),
  // At 995,000 of 1,000,000 ms, 5 seconds before the end.
  tickInTail: ({ engine }) => engine.tick(LENGTH_MS - 5000, LENGTH_MS),
  pauseOutside: ({ engine }) => engine.pause(),
  // Emits only when the engine holds no source, as an event that arrives after its stream is gone.
  latePlaying: ({ engine }) => engine.source ?? engine.emit({ type: 'playing' }),
  serversUp: answering('plays'),
  serversDown: answering('404'),
  serversRefuse: answering('refused'),
  serversSilent: answering('silence'),
  slowRelease: ({ engine }) => Object.assign(engine, { releaseMs: 700 }),
  answer: ({ clock }) => clock.advance(ANSWER_DELAY_MS),
  wait1s: ({ clock }) => clock.advance(1000),
  wait6s: ({ clock }) => clock.advance(6000),
  wait25s: ({ clock }) => clock.advance(25_000),
} satisfies Record<string, Move>;

type UserMove = keyof typeof USER_MOVES | 'dispose';

/** A move, or one that a listener makes from inside the nth change of state from now. */
type Step = keyof typeof MOVES | 'accountFull' | { inListener: UserMove; afterChanges: number };

const KEPT_SEQUENCES: [string, Step[]][] = [
  [
    'resuming at the moment a reconnect pauses again',
    ['playChannel', 'answer', 'togglePause', 'end', { inListener: 'togglePause', afterChanges: 4 }, 'wait1s'],
  ],
];

test.each(KEPT_SEQUENCES)('%s', async (_, steps) => {
  expect(await faultOf(steps)).toBeNull();
});

test('random actions and events never leave two loads, a false "playing" or a timer', async () => {
  for (let seed = 1; seed <= SEQUENCES; seed++) {
    const steps = sequenceOf(seed);
    const fault = await faultOf(steps);
    if (fault) expect.fail(`Seed ${seed}, ${fault}: ${JSON.stringify(await shorten(steps))}`);
  }
}, 120_000);

async function faultOf(steps: Step[]): Promise<string | null> {
  let active = 0;
  const rig = createTestPlayer({
    nextEpisode: async () => episode,
    connections: async () => ({ max: 1, active }),
  });
  const { player, engine, clock } = rig;

  for (const step of steps) {
    // The `connections` hook reads `active` on each call, so the account stays full, 1 of 1, for
    // the rest of the sequence.
    if (step === 'accountFull') active = 1;
    else if (typeof step === 'string') await MOVES[step](rig);
    else actInListener(rig, step.inListener, step.afterChanges);
    const fault = brokenRule(rig);
    if (fault) return fault;
  }

  player.dispose();
  const loads = engine.loads.length;
  // An engine that is still releasing may have one timer pending, as `Number(true)` is 1.
  // Otherwise none may be left.
  if (clock.pendingTimers > Number(engine.isReleasing)) return 'a timer after dispose';
  // Lets work that was already waiting on a promise go on, to catch a timer or a load that it
  // starts after the disposal.
  await clock.advance(0);
  if (clock.pendingTimers > Number(engine.isReleasing)) return 'a timer armed after dispose';
  return engine.source || engine.loads.length > loads ? 'a stream after dispose' : null;
}

/**
 * Holds between any two steps, whatever came before. The checks run in order and the first broken
 * one is reported.
 */
function brokenRule({ player, engine }: Rig): string | null {
  const { status, item, sleep, upNext, muted } = player.getState();
  if (engine.overlappingLoads > 0) return 'two loads running';
  if (status === 'playing' && !engine.isPlaying) return '"playing" while nothing plays';
  if (status !== 'playing' && engine.isPlaying) return `playing while "${status}"`;
  if (status === 'playing' && engine.muted !== muted) return 'playing without its sound';
  // The engine's key joins kind and id, such as `movie:film`, and must match the item in the
  // state.
  if (engine.source && engine.source.itemKey !== `${item?.kind}:${item?.id}`)
    return 'another item in the engine';
  if (status === 'error' && engine.source) return 'a stream held after the failure';
  return status === 'idle' && (item || sleep || upNext) ? 'leftovers while idle' : null;
}

function actInListener(rig: Rig, move: UserMove, afterChanges: number): void {
  let changes = 0;
  rig.player.subscribe(() => {
    changes += 1;
    // Counted before the move is made, so changes that the move itself causes can't set it off
    // again. With `afterChanges` at 4, three changes pass and the fourth triggers it, once.
    if (changes !== afterChanges) return;
    if (move === 'dispose') rig.player.dispose();
    else USER_MOVES[move](rig);
  });
}

function answering(answer: Answer): Move {
  return ({ engine }) => Object.assign(engine, { answer: () => answer });
}

function sequenceOf(seed: number): Step[] {
  let state = Math.imul(seed, 0x9e3779b1);
  const draw = (count: number) => {
    // A linear congruential generator; `>>> 0` keeps the state an unsigned 32-bit number. Dividing
    // by 2 ** 32 gives a value from 0 to just under 1, so the result stays below `count`: a state
    // of 2 ** 31 with a count of 100 gives 50.
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((state / 2 ** 32) * count);
  };
  const pick = <T>(choices: readonly T[]) => choices[draw(choices.length)] as T;
  const moves = [...Object.keys(MOVES), 'accountFull'] as Step[];
  const userMoves = [...Object.keys(USER_MOVES), 'dispose'] as UserMove[];

  // Most faults need a stream that has started: begin with one, and let time pass often.
  const steps: Step[] = [pick(['playChannel', 'playFilm', 'playEpisode'] as const)];
  while (steps.length < STEPS) {
    const roll = draw(100);
    // Of 100 rolls, 12 give a move inside a listener, 28 an `answer` or `wait1s`, and 60 any move
    // from the full list.
    if (roll < 12) steps.push({ inListener: pick(userMoves), afterChanges: 1 + draw(5) });
    else steps.push(roll < 40 ? pick(['answer', 'wait1s'] as const) : pick(moves));
  }
  return steps;
}

/**
 * Drops one step at a time, from the last to the first, and starts over with the shorter sequence
 * whenever that still fails. It ends when no single step can be left out. Any fault counts, so the
 * result may break another rule than the one reported for the seed.
 */
async function shorten(steps: Step[]): Promise<Step[]> {
  for (let index = steps.length - 1; index >= 0; index--) {
    const shorter = steps.filter((_, other) => other !== index);
    if (await faultOf(shorter)) return shorten(shorter);
  }
  return steps;
}
