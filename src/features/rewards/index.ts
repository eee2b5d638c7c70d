export { BadgesScreen } from './badges/BadgesScreen';
export { RewardsHost } from './host/RewardsHost';
