export { Scores } from './board/Scores';
export { MatchFollow } from './match/MatchFollow';
