export { LIVE_TTL_MS } from './board/board-life';
export { createSportsServices, type SportsServices } from './create-sports-services';
export { celebrationFor, type GoalCelebration } from './evening/celebration';
export { arrangeByLanguage, channelsForEvening, type EveningChannel } from './evening/evening-channels';
export { type EveningStatus, eveningStatus, sportEmoji } from './evening/evening-copy';
export { followedTeams } from './evening/followed-sides';
export { type MatchEvening, planMatchEvening } from './evening/plan-evening';
export { tempoMs } from './evening/tempo';
export { followsMatch } from './match/follows-match';
export { liveMatchOfDetail } from './match/live-match-of-detail';
export type {
  Lineup,
  LineupPlayer,
  MatchDetail,
  MatchDetailResult,
  MatchEvent,
  MatchEventKind,
  MatchTeam,
} from './match/match-detail';
export type { MatchFollowService } from './match/match-follow-service';
export { type MatchMood, matchMood } from './match/match-mood';
export { parseScore } from './match/parse-match-detail';
export { type ScoreEvent, scoreEventCopy, scoreEvents } from './match/score-events';
export { type StatBar, statBars } from './match/stat-bars';
export {
  eventTitle,
  isGoal,
  isHighlight,
  minuteLabel,
  newGoals,
  phaseLabel,
  scorersOf,
} from './match/timeline';
export { languageName, viaLabel, watchSummary } from './match/where-to-watch';
export { isMatchId, matchIdOfRoute, matchPath, sportOf } from './match-id';
export { hasStarted, isAwaited, isRunning, SIDES, scoreOf } from './match-state';
export { winProbability } from './odds';
export type { SportsService } from './sports-service';
