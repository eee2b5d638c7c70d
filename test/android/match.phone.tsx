/*
 * Plays one goal through the whole app on a live match's page and checks what the user sees and
 * hears. `detail` is replaced on the service's prototype, so the test decides what the app learns:
 * first a match without events, then the same match with `GOAL`. Nothing is pushed to the app. It
 * meets the goal when it next asks for the match, which is why the test waits for the confetti.
 */
import '@test/platform/native/storage';
import { expect, jest, test } from '@jest/globals';
import { fireEvent, screen } from '@testing-library/react-native';
import { AccessibilityInfo, AppState } from 'react-native';
import type { MatchDetail, MatchEvent, MatchTeam } from '@/core/sports';
import { MatchFollowService } from '@/core/sports/match/match-follow-service';
import { launch, open, PATIENT, passFirstRun, press } from './support/phone';

const GOAL: MatchEvent = {
  ...{ id: 'goal', kind: 'goal', side: 'home', minute: '22', player: 'Ali Benali', at: 0 },
  ...{ period: 1, assist: null, playerOut: null, score: null, text: null },
};

function team(name: string, score: number): MatchTeam {
  return { name, shortName: name, abbreviation: null, logo: null, color: null, score, winner: false };
}

/**
 * The home score is the number of events, so `[]` gives 0 à 0 and `[GOAL]` gives 1 à 0. An event
 * for Lille, or one that isn't a goal, would raise Lens's score as well.
 */
function liveWith(events: MatchEvent[]) {
  const detail: MatchDetail = {
    ...{
      id: 'espn:soccer/fra.1:1',
      generatedAt: 0,
      phase: 'live',
      clock: "22'",
      period: 1,
      stats: [],
      events,
    },
    ...{ league: null, startsAt: null, lineups: null, venue: null, attendance: null, referee: null },
    home: team('Lens', events.length),
    away: team('Lille', 0),
  };
  return { detail, stale: false, fetchedAt: Date.now() };
}

test('stadium mode beats, and rains confetti on a goal', async () => {
  const announce = jest.spyOn(AccessibilityInfo, 'announceForAccessibility');
  const detail = jest.spyOn(MatchFollowService.prototype, 'detail').mockResolvedValue(liveWith([]));
  AppState.currentState = 'active';
  await launch();
  await passFirstRun();
  await open('/match/soccer~fra.1~1');
  await press('Ambiance stade');
  await screen.findByLabelText("Lens contre Lille, 0 à 0. En direct · 22'", {}, PATIENT);

  detail.mockResolvedValue(liveWith([GOAL]));
  const confetti = await screen.findByTestId('confetti', { includeHiddenElements: true }, PATIENT);
  // The test renderer measures nothing by itself, so the size of the screen is given by hand
  // before the pieces are counted.
  await fireEvent(confetti, 'layout', { nativeEvent: { layout: { width: 412, height: 915 } } });
  expect(confetti.children).toHaveLength(40);
  // The toast, the page and stadium mode all show it, and one of them is enough to hear.
  expect(announce.mock.calls.filter(([text]) => text.startsWith('BUT'))).toEqual([['BUT ! Ali Benali']]);
});
