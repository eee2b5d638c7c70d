/**
 * Changing one of these keys loses sight of what is already stored.
 */
export const BADGES_KEY = 'rewards.badges';
export const ADS_KEY = 'rewards.ads';
export const DAYS_KEY = 'rewards.days';
export const SINCE_KEY = 'rewards.since';
export const GREETED_KEY = 'rewards.greeted';
