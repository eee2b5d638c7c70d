export { CRESTS_HOST } from './crests';
export { detailOf } from './detail';
export { momentOf } from './moment';

export { type Game, matchIdOf, Schedule } from './schedule';
export { eventOf } from './scoreboard';
export { SCORES_HOST, type Scores, startScores } from './server';
export { tournamentEvent } from './tennis';
