export type { CloudFault } from './faults';
export { SAMPLE_ROOM_CODE } from './picks/friends';

export { type Cloud, startCloud } from './server';
export { CLOUD_WEB_HOSTS } from './web/sites';
