export {
  isPlayerId,
  MAX_NICKNAME_CHARS,
  PICKS_IDENTITY_KEY,
  type PicksIdentity,
  readIdentity,
} from './identity';
export { createPicksService, type PicksService } from './picks-service';
export {
  buildRoomUrl,
  formatRoomCode,
  normalizeRoomCode,
  parseInviteUrl,
  parseRoomUrl,
  ROOM_CODE_ALPHABET,
  ROOM_CODE_LENGTH,
} from './room-codes';
export { currentRooms, PICKS_ROOMS_KEY, type PicksRoom, readRooms } from './rooms';
export { knownPickBadges, ORACLE_RUN, PICK_BADGES, SNIPER_EXACT } from './rules/badges';
export { isPickable, lockLine, pickableMatches } from './rules/lock';
export { parisDay } from './rules/paris-day';
export { isPicksTarget } from './rules/result-alert';
export { MARGIN_POINTS, MAX_PICK_SCORE, POINTS as PICK_POINTS, SETS_POINTS } from './rules/scores';
export {
  medalOf,
  myLatestResult,
  type PicksRound,
  type RankedPlayer,
  rankBoard,
  resultShareText,
  shouldCelebrate,
} from './rules/standings';
export type { PicksFailure, PicksOutcome } from './wire/failures';
export type {
  BoardEntry,
  JoinedRoom,
  MatchPick,
  PickKind,
  PicksBoard,
  PicksMatch,
  PicksPlayer,
} from './wire/records';
