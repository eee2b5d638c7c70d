export { ChannelPicker } from './ChannelPicker';
export { Backdrop } from './card/Backdrop';
export { Crest } from './card/Crest';
export { FaceOff } from './card/FaceOff';
export { MatchCard } from './card/MatchCard';
export { MatchHead } from './card/MatchHead';
export { PickButton } from './card/PickButton';
export { ScorePill } from './card/ScorePill';
export { StatusPill } from './card/StatusPill';
export { INK, lift } from './colors/contrast';
export { matchLook } from './colors/side-colors';
export { SPORT_COLORS } from './colors/sport-theme';
export { MatchEveningHome } from './evening/MatchEveningHome';
export { GoalConfetti } from './goal/GoalConfetti';
export { GoalText } from './goal/GoalText';
export { StadiumMode } from './goal/StadiumMode';
export { useGoalFx } from './goal/useGoalFx';
export { GoalBanner } from './notices/GoalBanner';
export { pickHandler } from './pick-handler';
export { useBoard, useLiveMatch, usePredictionsEnabled } from './polling/sports-pollers';
export { usePolled } from './polling/usePolled';
export { MatchNight } from './rails/MatchNight';
export { SportsBoard } from './rails/SportsBoard';
export { useKeyed } from './useKeyed';
export { useWatchMatch } from './useWatchMatch';
export {
  otherChannelsLabel,
  replayOnLabel,
  shortLeague,
  versus,
  watchOnLabel,
} from './wording/labels';
export { statusView } from './wording/match-views';
export { hasOddsToShow, RISK_NOTICE } from './wording/probability';
export { matchStatus, withoutTime } from './wording/time-window';
